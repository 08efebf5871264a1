// biome-ignore-all lint/style/noRestrictedGlobals: Here the script's types get their names, and nothing runs.

/** The map provider's script, once it is loaded. */
export type MapApi = typeof google.maps;
export type ApiIcon = google.maps.Icon | google.maps.Symbol;
export type ApiLatLng = google.maps.LatLng;
export type ApiLine = google.maps.Polyline;
export type ApiMap = google.maps.Map;
export type ApiMarker = google.maps.Marker;
export type ApiOverlay = google.maps.OverlayView;
/** A list that tells those who draw it of its changes. */
export type ApiPath = google.maps.MVCArray<google.maps.LatLng>;
export type ApiPolygon = google.maps.Polygon;
export type ApiStreetView = google.maps.StreetViewPanorama;
/** One beside the world has no place. */
export type ApiTap = google.maps.MapMouseEvent;
