import { Browser, DomUtil, type Map as Leaflet, Point, Util } from 'leaflet';
import type { Observable } from '#core/base/Observable';
import { whenDrawn } from '#platform/whenDrawn';
import { type Frame, originOf, type View } from './view';

/** How much further than the map the canvas reaches on each side, in parts of the map's size. */
const PADDING = 0.2;

/** The pixels across a line that a finger hits. */
const FINGER = 24;

const RATIO = Browser.retina ? 2 : 1;

/** A line or an area. */
export interface Shape extends Observable {
  readonly zIndex: number;
  readonly holdsTaps: boolean;
  draw(context: CanvasRenderingContext2D, frame: Frame): void;
  /** Whether it covers a point of the canvas. Its line is as wide as the context draws. */
  isAt(context: CanvasRenderingContext2D, x: number, y: number): boolean;
}

/** The shapes on a map. They share one canvas, since a phone takes longer to make one than to draw on it. */
export class ShapeCanvas {
  private m_shapes: Shape[] = [];
  private readonly m_canvas = document.createElement('canvas');
  private readonly m_context = this.m_canvas.getContext('2d')!;
  private m_frame: Frame = { scale: 0, left: 0, top: 0, width: 0, height: 0 };
  private m_request?: number;
  private m_isZooming = false;
  /** The frame in which the shapes may be drawn again. */
  private m_zoomEnd = 0;

  constructor(private readonly m_map: Leaflet) {
    this.m_canvas.className = 'leaflet-zoom-animated';
    // A slow phone takes as long to find room for the canvas as to show it. Both at once would hold up the map.
    whenDrawn(() => this.fit());
    m_map.on({
      viewreset: () => this.invalidate(),
      resize: () => this.invalidate(),
      move: () => this.onMove(),
      zoom: () => this.carry({ center: m_map.getCenter(), zoom: m_map.getZoom() }),
      zoomanim: (target: View) => {
        Util.cancelAnimFrame(this.m_zoomEnd);
        this.m_isZooming = true;
        this.carry(target);
      },
      // A frame later: in this one, whatever else stands on the map finds its place.
      zoomend: () => {
        if (!this.m_isZooming) return;
        this.m_zoomEnd = Util.requestAnimFrame(() => {
          this.m_isZooming = false;
          this.invalidate();
        });
      },
      unload: () => {
        for (const request of [this.m_request, this.m_zoomEnd]) Util.cancelAnimFrame(request ?? 0);
      },
    });
  }

  add(shape: Shape): void {
    this.m_shapes = [...this.m_shapes, shape].sort((a, b) => a.zIndex - b.zIndex);
    this.invalidate();
  }

  remove(shape: Shape): void {
    this.m_shapes = this.m_shapes.filter((one) => one !== shape);
    this.invalidate();
  }

  /** The highest shape that a finger hits at a point of the map's layers; one that is named, or any. */
  findAt(point: Point, wanted?: Shape): Shape | undefined {
    const { x, y } = point.subtract(DomUtil.getPosition(this.m_canvas)).multiplyBy(RATIO);
    this.m_context.lineWidth = FINGER;
    const shapes = wanted ? [wanted] : this.m_shapes;
    return shapes.findLast((shape) => shape.isAt(this.m_context, x, y));
  }

  /** Draws the shapes before the next frame, however much changes until then. */
  invalidate(): void {
    this.m_request ??= Util.requestAnimFrame(() => {
      this.m_request = undefined;
      // At the end of the zoom they are drawn anyway.
      if (!this.m_isZooming) this.draw();
    });
  }

  private draw(): void {
    if (!this.m_frame.scale) {
      if (!this.m_shapes.length) return;
      this.m_map.getPane('overlayPane')!.append(this.m_canvas);
    }
    this.fit();
    const corner = this.m_map.containerPointToLayerPoint(this.m_map.getSize().multiplyBy(-PADDING)).round();
    const { x: left, y: top } = this.m_map.getPixelOrigin().add(corner);
    const frame = { ...this.m_frame, scale: 2 ** this.m_map.getZoom(), left, top };
    this.m_frame = frame;
    DomUtil.setPosition(this.m_canvas, corner);
    this.m_context.clearRect(0, 0, frame.width, frame.height);
    for (const shape of this.m_shapes) shape.draw(this.m_context, frame);
  }

  /** Gives the canvas the size of the map and what is around that. */
  private fit(): void {
    const { x: width, y: height } = this.m_map
      .getSize()
      .multiplyBy(1 + 2 * PADDING)
      .round();
    if (width === this.m_frame.width && height === this.m_frame.height) return;
    this.m_frame = { ...this.m_frame, width, height };
    Object.assign(this.m_canvas, { width: width * RATIO, height: height * RATIO });
    Object.assign(this.m_canvas.style, { width: `${width}px`, height: `${height}px` });
    this.m_context.scale(RATIO, RATIO);
    this.m_context.lineCap = 'round';
  }

  /** Takes the picture along while the map zooms. */
  private carry(target: View): void {
    const { scale, left, top } = this.m_frame;
    const growth = 2 ** target.zoom / scale;
    const corner = new Point(left, top).multiplyBy(growth).subtract(originOf(this.m_map, target));
    if (scale) DomUtil.setTransform(this.m_canvas, corner, growth);
  }

  /** While the map is dragged the picture moves with it, until the map comes to its edge. */
  private onMove(): void {
    const { scale, left, top, width, height } = this.m_frame;
    const size = this.m_map.getSize();
    const { x, y } = this.m_map.getPixelOrigin().add(this.m_map.containerPointToLayerPoint([0, 0]));
    const isCovered = x >= left && y >= top && x + size.x <= left + width && y + size.y <= top + height;
    if (scale === 2 ** this.m_map.getZoom() && !isCovered) this.invalidate();
  }
}
