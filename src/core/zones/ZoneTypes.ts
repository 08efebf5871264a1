/** The shapes that a zone can have, as the server names them. Only polygons can be drawn. */
export const ZoneTypes = { ELLIPSE: '1', POLYGON: '2', ROUTE: '3' } as const;
