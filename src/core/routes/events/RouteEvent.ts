/** What a route tells its listeners. */
export const RouteEvent = {
  ROUTES_CHANGED: 'ROUTES_CHANGED',
  ROUTE_POINTS_CHANGED: 'ROUTE_POINTS_CHANGED',
  /** The status was set, also to what it was. */
  ROUTE_STATUS_CHANGED: 'ROUTE_STATUS_CHANGED',
} as const;
