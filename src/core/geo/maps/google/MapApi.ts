import type { LatLng, Sides } from '#core/geo/maps/IGeoMap';

/** What is called of the map provider's script. */
export interface MapApi {
  Map: new (element: HTMLElement, options: object) => ApiMap;
  LatLng: new (lat: number, lng: number) => ApiLatLng;
  Point: new (x: number, y: number) => ApiPoint;
  Size: new (width: number, height: number) => object;
  MVCArray: new () => ApiList;
  Marker: new (options: object) => ApiMarker;
  Polyline: new (options: object) => ApiLine;
  Polygon: new (options: object) => ApiPolygon;
  InfoWindow: new (options: object) => ApiInfoWindow;
  OverlayView: new () => ApiOverlay;
  TrafficLayer: new () => { setMap(map: ApiMap | null): void };
  ImageMapType: new (options: object) => object;
  SymbolPath: { CIRCLE: unknown; FORWARD_CLOSED_ARROW: unknown };
  ControlPosition: Record<string, number>;
  event: { trigger(target: object, name: string, event?: object): void };
}

export interface ApiLatLng {
  lat(): number;
  lng(): number;
}

export interface ApiPoint {
  x: number;
  y: number;
}

export const toPlace = (place: ApiLatLng): LatLng => ({ lat: place.lat(), lng: place.lng() });

interface ApiObject {
  addListener(name: string, listener: (event: { latLng: ApiLatLng; domEvent?: Event }) => void): unknown;
}

export interface ApiMap extends ApiObject {
  mapTypes: { set(id: string, type: object): void };
  getDiv(): HTMLElement;
  getCenter(): ApiLatLng;
  setCenter(place: LatLng): void;
  getZoom(): number;
  setZoom(zoom: number): void;
  getBounds(): { contains(place: LatLng): boolean } | undefined;
  fitBounds(bounds: { south: number; west: number; north: number; east: number }, padding?: Sides): void;
  setMapTypeId(id: string): void;
  getStreetView(): ApiStreetView;
}

/** A list that tells those who draw it of its changes. */
export interface ApiList {
  getLength(): number;
  push(place: ApiLatLng): number;
  pop(): ApiLatLng;
}

export interface ApiMarker extends ApiObject {
  setPosition(place: LatLng | null): void;
  setVisible(visible: boolean): void;
  setOptions(options: object): void;
  setMap(map: ApiMap | null): void;
}

export interface ApiLine extends ApiObject {
  setOptions(options: object): void;
  setMap(map: ApiMap | null): void;
}

export interface ApiPolygon extends ApiLine {
  setPath(path: ApiLatLng[]): void;
  getPath(): { getAt(index: number): ApiLatLng };
}

export interface ApiInfoWindow extends ApiObject {
  open(map: ApiMap, marker: ApiMarker): void;
  setContent(content: string): void;
  close(): void;
}

export interface ApiOverlay {
  getPanes(): { overlayMouseTarget: HTMLElement };
  getProjection(): ApiProjection | undefined;
  getMap(): ApiMap | null;
  setMap(map: ApiMap | null): void;
}

interface ApiProjection {
  fromLatLngToDivPixel(place: ApiLatLng): ApiPoint;
  fromDivPixelToLatLng(point: ApiPoint): ApiLatLng;
}

export interface ApiStreetView extends ApiObject {
  setOptions(options: object): void;
  getVisible(): boolean;
  setVisible(visible: boolean): void;
}
