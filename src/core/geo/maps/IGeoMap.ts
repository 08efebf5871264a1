import type { Observable } from '#core/base/Observable';
import type { GeoBounds, LatLng } from '#core/geo/IGeoObject';
import type { Point } from '#core/math/Point';
import type { ImageFields } from '#core/resources/IImageDesc';
import type { TypedMap } from './tiles';

export type { LatLng };

/** What a new map is like. Further options are those of the map provider; a map without one ignores them. */
export interface GeoMapOptions {
  center: LatLng;
  zoom: number;
  minZoom: number;
  maxZoom: number;
  /** Whether there are buttons to zoom with. */
  zoomControl?: boolean;
  [name: string]: unknown;
}

/** Pixels at each side. */
export type Sides = Record<'top' | 'right' | 'bottom' | 'left', number>;

/**
 * A map, whoever draws it. It tells of "dragstart" and "zoom_changed" when it begins to move and of "idle"
 * when it stands, of "resize", and of a "click" with the place. Moves by the program are done at once, though the eye
 * may see them on their way.
 */
export interface IGeoMap extends Observable, TypedMap {
  getDiv(): HTMLElement;
  /** In pixels. */
  getSize(): Point;
  getCenter(): LatLng;
  setCenter(place: LatLng): void;
  getZoom(): number;
  setZoom(zoom: number): void;
  /** None as long as the map has no size, because its page is hidden. */
  getBounds(): { contains(place: LatLng): boolean } | undefined;
  /** Shows a whole area, beside what covers the map. */
  fitBounds(bounds: GeoBounds, covered?: Sides): void;
  /** Looks at its element's size again. */
  resize(): void;

  createMarker(options: MarkerOptions): IMapMarker;
  createLine(options: LineOptions): IMapLine;
  createPolygon(options: PolygonOptions): IMapPolygon;
  /** Adds a plane for elements that stand on the map. */
  createOverlay(callbacks: OverlayCallbacks): IMapOverlay;

  // What not every map has
  createTrafficLayer?(): ITrafficLayer;
  getStreetView?(): IStreetView;
  /** Its element goes. */
  remove?(): void;
}

export interface MarkerOptions {
  icon: ImageFields | DiscIcon;
  title?: string;
  clickable?: boolean;
  /** A higher one stands before the others. */
  zIndex?: number;
  position?: LatLng;
  visible?: boolean;
  draggable?: boolean;
}

/**
 * A picture on a place. It tells of a "click", which the map doesn't hear. While it is dragged it tells of
 * "dragstart", of "drag" with the place where it is now, and of "dragend".
 */
export interface IMapMarker extends Observable {
  /** A marker without a place can't be seen. One that glides is seen on its way, though it is there at once. */
  setPosition(place?: LatLng | null, isGliding?: boolean): void;
  /** Turns a round picture to where it is heading, in degrees clockwise from north; none stands. Not every map can. */
  pointTo?(heading?: number): void;
  setIcon(icon: ImageFields | DiscIcon): void;
  setVisible(visible: boolean): void;
  /** Opens a bubble above the picture, which moves with it. Others stay open. `content` is markup. */
  openInfo(content: string): IInfoWindow;
  remove(): void;
}

/** An open bubble with a text. It tells of "closeclick" when the user closes it. */
export interface IInfoWindow extends Observable {
  /** Replaces the text by other markup. */
  setContent(content: string): void;
  close(): void;
}

export interface StrokeOptions {
  strokeColor?: string;
  strokeOpacity?: number;
  /** In pixels. */
  strokeWeight?: number;
}

interface ShapeOptions {
  zIndex?: number;
  /** A tap on it ends there; one on any other shape is a tap on the map, too. */
  holdsTaps?: boolean;
}

export interface LineOptions extends ShapeOptions {
  /** The line is drawn with each of them, the first below the others. */
  strokes: readonly StrokeOptions[];
  /** The colours of the arrows that show the direction. */
  arrows?: { fillColor: string; strokeColor: string };
}

/** A line along places. It tells of a "click" with the place. */
export interface IMapLine extends Observable {
  /** Replaces the places from an index on; those before it stay. */
  setPath(places: readonly LatLng[], from?: number): void;
  setStrokes(strokes: readonly StrokeOptions[]): void;
  remove(): void;
}

export interface PolygonStyle extends StrokeOptions {
  fillColor?: string;
  fillOpacity?: number;
}

/** A disc that is drawn, in the place of a picture. */
export interface DiscIcon extends PolygonStyle {
  /** Its radius, in pixels. */
  scale: number;
}

export interface PolygonOptions extends ShapeOptions {
  style: PolygonStyle;
  draggable?: boolean;
}

/**
 * An area. It tells of a "click". While it is dragged it tells of "dragstart", of "drag" with the degrees since
 * the last one, and of "dragend": whoever listens moves its path.
 */
export interface IMapPolygon extends Observable {
  /** It leads from the last place back to the first. */
  setPath(places: readonly LatLng[]): void;
  setStyle(style: PolygonStyle): void;
  remove(): void;
}

/** What an overlay tells whoever draws on it. */
export interface OverlayCallbacks {
  /** `pane` is the element for what stands on the map. */
  onAdd(pane: Element): void;
  onRemove(): void;
  /** Places have other pixels than before. While the map zooms, that is true of each frame. */
  draw(isZooming?: boolean): void;
}

export interface IMapOverlay {
  /** None before the map is laid out. */
  getProjection(): IMapProjection | undefined;
  getAttached(): boolean;
  setAttached(attached: boolean): void;
}

/** Between places and the pixels of an overlay's element. */
export interface IMapProjection {
  fromLatLngToDivPixel(place: LatLng): Point;
  fromDivPixelToLatLng(point: Point): LatLng;
}

export interface ITrafficLayer {
  setVisible(visible: boolean): void;
}

/** Pictures taken from the street. It tells of "visible_changed". */
export interface IStreetView extends Observable {
  getVisible(): boolean;
  setVisible(visible: boolean): void;
}
