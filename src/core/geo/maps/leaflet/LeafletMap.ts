import {
  Control,
  DomUtil,
  Map as Leaflet,
  type LeafletKeyboardEvent,
  type LeafletMouseEvent,
  type PanOptions,
  type Point as Pixel,
  type PointExpression,
  type TileLayer,
} from 'leaflet';
import './leafletMap.css';
import { Observable } from '#core/base/Observable';
import type { GeoBounds } from '#core/geo/IGeoObject';
import { isDrawing } from '#core/geo/maps/drawing';
import { glide } from '#core/geo/maps/glide';
import type {
  GeoMapOptions,
  IGeoMap,
  IMapLine,
  IMapMarker,
  IMapOverlay,
  IMapPolygon,
  LatLng,
  LineOptions,
  MarkerOptions,
  OverlayCallbacks,
  PolygonOptions,
  Sides,
} from '#core/geo/maps/IGeoMap';
import { isOnLayer } from '#core/geo/maps/isOnLayer';
import type { TileSource } from '#core/geo/maps/tiles';
import { Point } from '#core/math/Point';
import { Strings } from '#core/resources/Strings';
import { prefersLessMotion } from '#platform/screen';
import { whenDrawn } from '#platform/whenDrawn';
import { LeafletLine } from './LeafletLine';
import { LeafletMarker } from './LeafletMarker';
import { LeafletOverlay } from './LeafletOverlay';
import { LeafletPolygon } from './LeafletPolygon';
import { ShapeCanvas } from './ShapeCanvas';
import { Tiles } from './Tiles';

/** Beyond these latitudes there are no tiles. */
const WORLD: [number, number][] = [
  [-85.06, Number.NEGATIVE_INFINITY],
  [85.06, Number.POSITIVE_INFINITY],
];

/** Pixels between what has to be seen and the edge, so that marks at its ends are whole. */
const MARGIN = 24;

/** So much of the map may count as covered. */
const MOST = 0.8;

/** Pixels that the map goes with each press of an arrow key. */
const KEY_STEP = 40;

/** A map that is at once where it was moved to, since the next move counts on it. Only a flick of the finger runs out. */
class Ground extends Leaflet {
  override panBy(offset: PointExpression, options?: PanOptions): this {
    return super.panBy(offset, { animate: false, ...options });
  }
}

/** The map that needs no provider: tiles, and what lies on them, drawn with Leaflet. */
export class LeafletMap extends Observable implements IGeoMap {
  readonly ownTypes = [];
  private readonly m_map: Leaflet;
  private readonly m_tiles = new Map<string, TileLayer>();
  private m_shownTiles?: TileLayer;
  private readonly m_shapes: ShapeCanvas;
  /** Where the program has put the centre. The map itself only knows whole pixels of its present zoom. */
  private m_center?: LatLng;
  private m_isZooming = false;
  /** What has to wait until the user's zoom has come to its end, which would undo it. */
  private m_waiting: (() => void)[] = [];
  private readonly m_room = new ResizeObserver(([{ contentRect }]) => {
    const { x, y } = this.getSize();
    // On a hidden page it has none, and keeps what it shows.
    if (contentRect.width && (contentRect.width !== x || contentRect.height !== y)) this.resize();
  });

  constructor(container: HTMLElement, { center, zoom, minZoom, maxZoom, zoomControl }: GeoMapOptions) {
    super();
    const isAnimated = !prefersLessMotion();
    this.m_map = new Ground(container, {
      center,
      zoom,
      minZoom,
      maxZoom,
      maxBounds: WORLD,
      maxBoundsViscosity: 1,
      keyboardPanDelta: KEY_STEP,
      worldCopyJump: true,
      attributionControl: false,
      trackResize: false,
      zoomControl: false,
      zoomAnimation: isAnimated,
      fadeAnimation: isAnimated,
      inertia: isAnimated,
    });
    this.m_room.observe(container);
    container.role = 'application';
    container.ariaLabel = Strings.get('MAP');
    this.m_shapes = new ShapeCanvas(this.m_map);
    if (zoomControl) this.addZoomButtons();
    this.m_map
      .on('dragstart', () => this.trigger('dragstart'))
      .on('movestart', () => {
        this.m_center = undefined;
      })
      .on('zoomstart', () => this.trigger('zoom_changed'))
      .on('zoomanim', () => {
        this.m_isZooming = true;
      })
      .on('moveend', () => this.onStand())
      .on('resize', () => this.trigger('resize'))
      .on('click', ({ layerPoint, originalEvent }: LeafletMouseEvent) => {
        if (!isOnLayer(originalEvent)) this.tap(layerPoint);
      })
      // The arrow keys move the map, and Enter taps what they have brought to its middle.
      .on('keydown', ({ originalEvent: { target, key } }: LeafletKeyboardEvent) => {
        if (target === container && key === 'Enter')
          this.tap(this.m_map.containerPointToLayerPoint(this.m_map.getSize().divideBy(2)));
      });
  }

  /** The window would keep it for ever, and its keys would go on moving it. */
  remove(): void {
    this.m_room.disconnect();
    this.m_shownTiles = undefined;
    this.m_map.remove();
  }

  getDiv(): HTMLElement {
    return this.m_map.getContainer();
  }

  /** The library remembers it, where the browser would lay the page out to know. */
  getSize(): Point {
    const { x, y } = this.m_map.getSize();
    return new Point(x, y);
  }

  getCenter(): LatLng {
    return this.m_center ?? this.m_map.getCenter();
  }

  setCenter(place: LatLng): void {
    this.whenStill(() => this.show(place, this.getZoom()));
  }

  getZoom(): number {
    return this.m_map.getZoom();
  }

  setZoom(zoom: number): void {
    this.whenStill(() => this.show(this.m_center ?? this.m_map.getCenter(), zoom));
  }

  getBounds(): { contains(place: LatLng): boolean } | undefined {
    const { x, y } = this.getSize();
    return x && y ? this.m_map.getBounds() : undefined;
  }

  fitBounds({ southWest, northEast }: GeoBounds, covered: Partial<Sides> = {}): void {
    const corners = [southWest, northEast].map(({ lat, lng }): [number, number] => [lat, lng]);
    const { top = MARGIN, right = MARGIN, bottom = MARGIN, left = MARGIN } = covered;
    const { x, y } = this.getSize();
    // On a small phone little may be left.
    const [wide, high] = [Math.min((MOST * x) / (left + right), 1), Math.min((MOST * y) / (top + bottom), 1)];
    const paddingTopLeft: [number, number] = [left * wide, top * high];
    const paddingBottomRight: [number, number] = [right * wide, bottom * high];
    this.whenStill(() =>
      this.m_map.fitBounds(corners, { animate: false, paddingTopLeft, paddingBottomRight }),
    );
  }

  resize(): void {
    this.m_map.invalidateSize({ animate: false });
  }

  /** To lay out the tiles takes a slow phone so long that it draws first. */
  setMapType(type: string | undefined): void {
    this.m_shownTiles?.remove();
    this.m_shownTiles = this.m_tiles.get(type ?? '');
    whenDrawn(() => this.m_shownTiles?.addTo(this.m_map));
  }

  registerTiles(id: string, source: TileSource): void {
    this.m_tiles.set(id, new Tiles(source));
  }

  createMarker(options: MarkerOptions): IMapMarker {
    return new LeafletMarker(this.m_map, options);
  }

  createLine(options: LineOptions): IMapLine {
    return new LeafletLine(this.m_shapes, options);
  }

  createPolygon(options: PolygonOptions): IMapPolygon {
    return new LeafletPolygon(this.m_map, this.m_shapes, options);
  }

  createOverlay(callbacks: OverlayCallbacks): IMapOverlay {
    return new LeafletOverlay(this.m_map, callbacks);
  }

  private addZoomButtons(): void {
    const [zoomInTitle, zoomOutTitle] = [Strings.get('ZOOM_IN'), Strings.get('ZOOM_OUT')];
    new Control.Zoom({ position: 'bottomright', zoomInTitle, zoomOutTitle }).addTo(this.m_map);
  }

  /** An animated move would still be under way when the next one counts on it. */
  private show(center: LatLng, zoom: number): void {
    const pane = this.m_map.getPane('mapPane')!;
    const isNear = zoom === this.getZoom() && this.m_map.getBounds().contains(center);
    const last = DomUtil.getPosition(pane);
    this.m_map.setView(center, zoom, { animate: false });
    this.m_center = center;
    // Who draws taps what he sees: it has to be there.
    const isGliding = isNear && !isDrawing(this);
    glide(pane, isGliding ? last.subtract(DomUtil.getPosition(pane)) : undefined);
  }

  private whenStill(move: () => void): void {
    if (this.m_isZooming) this.m_waiting.push(move);
    else move();
  }

  private tap(point: Pixel): void {
    const { lat, lng } = this.m_map.layerPointToLatLng(point);
    const shape = this.m_shapes.findAt(point);
    if (shape?.holdsTaps || !isDrawing(this)) shape?.trigger('click', { lat, lng });
    if (!shape?.holdsTaps) this.trigger('click', { lat, lng });
  }

  private onStand(): void {
    this.m_isZooming = false;
    this.trigger('idle');
    for (const move of this.m_waiting.splice(0)) move();
  }
}
