import { Browser, DomUtil, type Map as Leaflet, type LeafletMouseEvent, Point, Util } from 'leaflet';
import { Observable } from '#core/base/Observable';
import type { IMapLine, LatLng, LineOptions, StrokeOptions } from '#core/geo/maps/IGeoMap';
import { type Frame, type Trace, traceLine } from './traceLine';
import { originOf, type View } from './view';

/** How much further than the map its canvas reaches on each side, in parts of the map's size. */
const PADDING = 0.25;

/** The pixels across a line that a finger hits. */
const FINGER = 24;

const RATIO = Browser.retina ? 2 : 1;

/**
 * A line of any length, on a canvas of its own. Its places are projected once, and it is traced once for all
 * of its strokes: so ten thousand places can be dragged and zoomed.
 */
export class LeafletLine extends Observable implements IMapLine {
  /** In pixels of the world at zoom 0, x and y in turn. */
  private readonly m_places: number[] = [];
  private m_strokes: readonly StrokeOptions[];
  private readonly m_arrows: LineOptions['arrows'];
  private readonly m_canvas = document.createElement('canvas');
  private readonly m_context = this.m_canvas.getContext('2d')!;
  private m_frame: Frame = { scale: 0, left: 0, top: 0, width: 0, height: 0 };
  private m_trace: Trace = traceLine([], this.m_frame);
  private m_request?: number;
  private m_isZooming = false;
  private readonly m_events = {
    viewreset: () => this.invalidate(),
    resize: () => this.invalidate(),
    move: () => this.onMove(),
    zoom: () => this.carry({ center: this.m_map.getCenter(), zoom: this.m_map.getZoom() }),
    zoomanim: (target: View) => {
      this.m_isZooming = true;
      this.carry(target);
    },
    zoomend: () => {
      this.m_isZooming = false;
      this.invalidate();
    },
    click: ({ layerPoint }: LeafletMouseEvent) => this.onClick(layerPoint),
  };

  constructor(
    private readonly m_map: Leaflet,
    { strokes, arrows, zIndex = 0 }: LineOptions,
  ) {
    super();
    this.m_strokes = strokes;
    this.m_arrows = arrows;
    this.m_canvas.className = 'leaflet-zoom-animated';
    this.m_canvas.style.zIndex = String(zIndex);
    m_map.getPane('overlayPane')!.append(this.m_canvas);
    m_map.on(this.m_events);
  }

  setPath(places: readonly LatLng[], from = 0): void {
    this.m_places.length = 2 * from;
    for (const place of places) {
      const { x, y } = this.m_map.project(place, 0);
      this.m_places.push(x, y);
    }
    this.invalidate();
  }

  setStrokes(strokes: readonly StrokeOptions[]): void {
    this.m_strokes = strokes;
    this.invalidate();
  }

  remove(): void {
    this.m_map.off(this.m_events);
    if (this.m_request) Util.cancelAnimFrame(this.m_request);
    this.m_canvas.remove();
  }

  /** Draws the line before the next frame, however much changes until then. */
  private invalidate(): void {
    this.m_request ??= Util.requestAnimFrame(() => {
      this.m_request = undefined;
      // At the end of the zoom it is drawn anyway.
      if (!this.m_isZooming) this.draw();
    });
  }

  private draw(): void {
    const { x: width, y: height } = this.m_map.getSize();
    const corner = this.m_map.containerPointToLayerPoint([-width * PADDING, -height * PADDING]).round();
    const { x: left, y: top } = this.m_map.getPixelOrigin().add(corner);
    this.m_frame = {
      scale: 2 ** this.m_map.getZoom(),
      left,
      top,
      width: Math.round(width * (1 + 2 * PADDING)),
      height: Math.round(height * (1 + 2 * PADDING)),
    };
    this.m_trace = traceLine(this.m_places, this.m_frame);
    DomUtil.setPosition(this.m_canvas, corner);
    this.paint();
  }

  private paint(): void {
    const { m_canvas: canvas, m_context: context, m_trace: trace, m_frame: frame } = this;
    const [width, height] = [frame.width * RATIO, frame.height * RATIO];
    // A canvas that is given a size is made anew.
    if (canvas.width !== width || canvas.height !== height) {
      Object.assign(canvas, { width, height });
      Object.assign(canvas.style, { width: `${frame.width}px`, height: `${frame.height}px` });
      context.scale(RATIO, RATIO);
    }
    context.clearRect(0, 0, frame.width, frame.height);
    context.lineCap = 'round';
    context.lineJoin = 'round';
    for (const { strokeColor = '', strokeOpacity = 1, strokeWeight = 1 } of this.m_strokes) {
      context.globalAlpha = strokeOpacity;
      context.strokeStyle = strokeColor;
      context.lineWidth = strokeWeight;
      context.stroke(trace.line);
    }
    if (!this.m_arrows) return;
    context.globalAlpha = 1;
    context.lineWidth = 1;
    context.fillStyle = this.m_arrows.fillColor;
    context.strokeStyle = this.m_arrows.strokeColor;
    context.fill(trace.arrows);
    context.stroke(trace.arrows);
  }

  /** Takes the picture along while the map zooms. */
  private carry(target: View): void {
    const { scale, left, top } = this.m_frame;
    const growth = 2 ** target.zoom / scale;
    const corner = new Point(left, top).multiplyBy(growth).subtract(originOf(this.m_map, target));
    DomUtil.setTransform(this.m_canvas, corner, growth);
  }

  /** While the map is dragged the picture moves with it, until it reaches its edge. */
  private onMove(): void {
    const { scale, left, top, width, height } = this.m_frame;
    const size = this.m_map.getSize();
    const { x, y } = this.m_map.getPixelOrigin().add(this.m_map.containerPointToLayerPoint([0, 0]));
    const isCovered = x >= left && y >= top && x + size.x <= left + width && y + size.y <= top + height;
    if (scale === 2 ** this.m_map.getZoom() && !isCovered) this.invalidate();
  }

  private onClick(point: Point): void {
    const { x, y } = point.subtract(DomUtil.getPosition(this.m_canvas)).multiplyBy(RATIO);
    this.m_context.lineWidth = FINGER;
    if (this.m_context.isPointInStroke(this.m_trace.line, x, y)) this.trigger('click');
  }
}
