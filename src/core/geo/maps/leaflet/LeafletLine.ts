import { Observable } from '#core/base/Observable';
import type { IMapLine, LatLng, LineOptions, StrokeOptions } from '#core/geo/maps/IGeoMap';
import { projectPlaces } from './projectPlaces';
import type { Shape, ShapeCanvas } from './ShapeCanvas';
import { traceLine } from './traceLine';
import type { Frame } from './view';

/**
 * A line of any length. Its places are projected once, and it is traced once for all of its strokes: so ten
 * thousand of them can be dragged and zoomed.
 */
export class LeafletLine extends Observable implements IMapLine, Shape {
  readonly zIndex: number;
  readonly holdsTaps: boolean;
  /** In pixels of the world at zoom 0, x and y in turn. */
  private readonly m_places: number[] = [];
  private m_strokes: readonly StrokeOptions[];
  private readonly m_arrows: LineOptions['arrows'];
  /** As it was drawn last. */
  private m_line?: Path2D;

  constructor(
    private readonly m_canvas: ShapeCanvas,
    { strokes, arrows, zIndex = 0, holdsTaps = false }: LineOptions,
  ) {
    super();
    this.zIndex = zIndex;
    this.holdsTaps = holdsTaps;
    this.m_strokes = strokes;
    this.m_arrows = arrows;
    m_canvas.add(this);
  }

  setPath(places: readonly LatLng[], from = 0): void {
    this.m_places.length = 2 * from;
    projectPlaces(places, this.m_places);
    this.m_canvas.invalidate();
  }

  setStrokes(strokes: readonly StrokeOptions[]): void {
    this.m_strokes = strokes;
    this.m_canvas.invalidate();
  }

  remove(): void {
    this.m_canvas.remove(this);
  }

  draw(context: CanvasRenderingContext2D, frame: Frame): void {
    const { line, arrows } = traceLine(this.m_places, frame);
    this.m_line = line;
    context.lineJoin = 'round';
    for (const { strokeColor = '', strokeOpacity = 1, strokeWeight = 1 } of this.m_strokes) {
      context.globalAlpha = strokeOpacity;
      context.strokeStyle = strokeColor;
      context.lineWidth = strokeWeight;
      context.stroke(line);
    }
    if (!this.m_arrows) return;
    context.globalAlpha = 1;
    context.lineWidth = 1;
    context.fillStyle = this.m_arrows.fillColor;
    context.strokeStyle = this.m_arrows.strokeColor;
    context.fill(arrows);
    context.stroke(arrows);
  }

  /** Whether the line, as wide as the context draws, covers a point of the canvas. */
  isAt(context: CanvasRenderingContext2D, x: number, y: number): boolean {
    return Boolean(this.m_line && context.isPointInStroke(this.m_line, x, y));
  }
}
