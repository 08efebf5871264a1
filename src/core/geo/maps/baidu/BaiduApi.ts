/** What is called of the second map provider's script. Its places are in a datum of its own. */
export interface BaiduApi {
  Map: new (element: HTMLElement, options: object) => ApiMap;
  Point: new (lng: number, lat: number) => ApiPoint;
  Size: new (width: number, height: number) => object;
  Icon: new (url: string, size: object, options: object) => object;
  Marker: new (place: ApiPoint, options: object) => BaiduMarker;
  NavigationControl: new (options: { type: unknown }) => object;
  ScaleControl: new () => object;
  MapTypeControl: new () => object;
}

export interface ApiPoint {
  lng: number;
  lat: number;
}

/** A picture on the map, as the script has made it. */
export interface BaiduMarker {
  getPosition(): ApiPoint;
}

export interface ApiMap {
  addEventListener(name: string, listener: () => void): void;
  addControl(control: object): void;
  addOverlay(overlay: object): void;
  enableScrollWheelZoom(): void;
  centerAndZoom(center: ApiPoint, zoom: number): void;
  getCenter(): ApiPoint;
  setCenter(center: ApiPoint): void;
  getZoom(): number;
  setZoom(zoom: number): void;
  getBounds(): { containsPoint(place: ApiPoint): boolean };
  setViewport(places: ApiPoint[], options: { enableAnimation: boolean }): void;
  checkResize(): void;
}
