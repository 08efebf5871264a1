import { type Map as Leaflet, LineUtil, Point } from 'leaflet';
import { Observable } from '#core/base/Observable';
import type { IMapPolygon, LatLng, PolygonOptions, PolygonStyle } from '#core/geo/maps/IGeoMap';
import { dragShape } from './dragShape';
import { projectPlaces } from './projectPlaces';
import type { Shape, ShapeCanvas } from './ShapeCanvas';
import type { Frame } from './view';

/** Corners that stand out by fewer pixels can't be seen. A phone takes long to draw the edges of hundreds of areas. */
const FINE = 0.6;

const THINGS = '.leaflet-marker-pane, .leaflet-view-pane, .leaflet-popup-pane, .leaflet-control';

/** An area with any number of corners. One out of view costs nothing: hundreds of them can be dragged and zoomed. */
export class LeafletPolygon extends Observable implements IMapPolygon, Shape {
  readonly zIndex: number;
  readonly holdsTaps: boolean;
  /** In pixels of the world at zoom 0, x and y in turn. */
  private m_places: number[] = [];
  /** The corners that can be seen at a scale, in its pixels. */
  private m_corners: { scale: number; points: Point[] } = { scale: 0, points: [] };
  private m_edges = { left: 0, top: 0, right: 0, bottom: 0 };
  private m_style: PolygonStyle;
  /** What the canvas showed when the area was drawn last. */
  private m_frame?: Frame;
  private readonly m_endDrag?: () => void;

  constructor(
    map: Leaflet,
    private readonly m_canvas: ShapeCanvas,
    { style, zIndex = 0, holdsTaps = false, draggable }: PolygonOptions,
  ) {
    super();
    this.zIndex = zIndex;
    this.holdsTaps = holdsTaps;
    this.m_style = style;
    m_canvas.add(this);
    if (draggable) this.m_endDrag = dragShape(map, this, (event) => this.isUnder(map, event));
  }

  setPath(places: readonly LatLng[]): void {
    this.m_places = [];
    this.m_corners.scale = 0;
    projectPlaces(places, this.m_places);
    const xs = this.m_places.filter((_, index) => index % 2 === 0);
    const ys = this.m_places.filter((_, index) => index % 2 === 1);
    const [left, top, right, bottom] = [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
    this.m_edges = { left, top, right, bottom };
    this.m_canvas.invalidate();
  }

  setStyle(style: PolygonStyle): void {
    this.m_style = style;
    this.m_canvas.invalidate();
  }

  remove(): void {
    this.m_endDrag?.();
    this.m_canvas.remove(this);
  }

  draw(context: CanvasRenderingContext2D, frame: Frame): void {
    this.m_frame = frame;
    if (!this.trace(context)) return;
    const { fillColor, fillOpacity = 1, strokeColor = '', strokeOpacity = 1, strokeWeight } = this.m_style;
    if (fillColor) {
      context.globalAlpha = fillOpacity;
      context.fillStyle = fillColor;
      context.fill();
    }
    if (strokeWeight) {
      context.globalAlpha = strokeOpacity;
      context.strokeStyle = strokeColor;
      context.lineWidth = strokeWeight;
      // Round ones take longer, and thin edges show no difference.
      context.lineJoin = 'bevel';
      context.stroke();
    }
  }

  isAt(context: CanvasRenderingContext2D, x: number, y: number): boolean {
    return this.trace(context) && context.isPointInPath(x, y);
  }

  /** Whatever stands on the map takes its own taps. */
  private isUnder(map: Leaflet, event: PointerEvent): boolean {
    const isOnGround = !(event.target as Element).closest(THINGS);
    return isOnGround && Boolean(this.m_canvas.findAt(map.mouseEventToLayerPoint(event), this));
  }

  /** Makes the area the path of the context. Answers whether any of it is in view. */
  private trace(context: CanvasRenderingContext2D): boolean {
    if (!this.m_frame || !this.isInView(this.m_frame)) return false;
    const { scale, left, top } = this.m_frame;
    context.beginPath();
    for (const { x, y } of this.findCorners(scale)) context.lineTo(x - left, y - top);
    context.closePath();
    return true;
  }

  private findCorners(scale: number): Point[] {
    if (scale !== this.m_corners.scale) {
      const points: Point[] = [];
      for (let index = 0; index < this.m_places.length; index += 2)
        points.push(new Point(this.m_places[index] * scale, this.m_places[index + 1] * scale));
      this.m_corners = { scale, points: LineUtil.simplify(points, FINE) };
    }
    return this.m_corners.points;
  }

  private isInView({ scale, left, top, width, height }: Frame): boolean {
    const edges = this.m_edges;
    const isBeside = edges.right * scale < left || edges.left * scale > left + width;
    const isAbove = edges.bottom * scale < top || edges.top * scale > top + height;
    return this.m_places.length > 0 && !isBeside && !isAbove;
  }
}
