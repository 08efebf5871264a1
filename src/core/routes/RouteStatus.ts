/** How far a route is that the server prepares for a period in the past. */
export const RouteStatus = {
  READY: 0,
  GENERATE: 1,
  FAILED: 2,
  CANCELED: 3,
} as const;

export type RouteStatus = (typeof RouteStatus)[keyof typeof RouteStatus];
