import type { Frame } from './view';

/** A line and the arrows along it, as a canvas draws them. */
export interface Trace {
  line: Path2D;
  arrows: Path2D;
}

/** Pixels along the line to its first arrow, and from one to the next. */
const ARROW_START = 10;
const ARROW_STEP = 50;
/** Half the length of an arrow, and half its width. */
const ARROW_SIZE = 4;

/** Pixels that can't be seen: a place closer to the last one is left out, as is one so close to a straight line. */
const FINE = 1.5;
const STRAIGHT = 0.6;

/** Pixels outside the frame where a line is cut, so that its thick end is not seen. */
const MARGIN = 20;

/**
 * Traces what a frame shows of a line, whose places are pixels of the world at zoom 0, x and y in turn. It runs
 * for each move of the map: ten thousand places must take a slow phone a few milliseconds.
 */
export function traceLine(places: readonly number[], frame: Frame): Trace {
  const trace: Trace = { line: new Path2D(), arrows: new Path2D() };
  const corners = findCorners(places, frame);
  const cover = new Cover(frame);
  let done = 0;
  let isDrawing = false;
  for (let index = 2; index < corners.length; index += 2) {
    const [x, y] = [corners[index - 2], corners[index - 1]];
    const [dx, dy] = [corners[index] - x, corners[index + 1] - y];
    const length = Math.sqrt(dx * dx + dy * dy);
    const [from, to] = clip(x, y, dx, dy, frame);
    const isNew = from < to && cover.add(x + dx * from, y + dy * from, dx * (to - from), dy * (to - from));
    if (isNew) {
      if (!isDrawing) trace.line.moveTo(x + dx * from, y + dy * from);
      trace.line.lineTo(x + dx * to, y + dy * to);
      const first = Math.max(Math.ceil((done + length * from - ARROW_START) / ARROW_STEP), 0);
      for (let way = ARROW_START + first * ARROW_STEP - done; way < length * to; way += ARROW_STEP) {
        const part = way / length;
        drawArrow(trace.arrows, x + dx * part, y + dy * part, dx / length, dy / length);
      }
    }
    isDrawing = isNew && to === 1;
    done += length;
  }
  return trace;
}

/**
 * The squares of a frame through which a line has come. A vehicle takes the same streets again and again, and
 * most of the time for drawing its way would go into lines that lie on each other.
 */
class Cover {
  private static readonly SIZE = 3;
  private readonly m_columns: number;
  private readonly m_squares: Uint8Array;

  constructor({ width, height }: Frame) {
    this.m_columns = Math.ceil((width + 2 * MARGIN) / Cover.SIZE) + 1;
    this.m_squares = new Uint8Array(this.m_columns * (Math.ceil((height + 2 * MARGIN) / Cover.SIZE) + 1));
  }

  /** Covers a straight part of the line, and answers whether any of it is new. */
  add(x: number, y: number, dx: number, dy: number): boolean {
    const steps = Math.ceil(Math.max(Math.abs(dx), Math.abs(dy)) / Cover.SIZE);
    let isNew = false;
    for (let step = 0; step <= steps; step++) {
      const part = steps && step / steps;
      const column = Math.floor((x + dx * part + MARGIN) / Cover.SIZE);
      const square = column + Math.floor((y + dy * part + MARGIN) / Cover.SIZE) * this.m_columns;
      if (!this.m_squares[square]) isNew = true;
      this.m_squares[square] = 1;
    }
    return isNew;
  }
}

/** The places where the line turns, in pixels of the frame. What lies between them is straight to the eye. */
function findCorners(places: readonly number[], { scale, left, top }: Frame): number[] {
  const corners: number[] = [];
  let [cornerX, cornerY] = [places[0] * scale - left, places[1] * scale - top];
  let [lastX, lastY] = [cornerX, cornerY];
  // The way on from the last corner, with a length of 1; none as long as the line has not left the corner.
  let [wayX, wayY] = [0, 0];
  for (let index = 0; index < places.length; index += 2) {
    const x = places[index] * scale - left;
    const y = places[index + 1] * scale - top;
    const isOff = Math.abs(wayX * (y - cornerY) - wayY * (x - cornerX)) > STRAIGHT;
    if (isOff || wayX * (x - lastX) + wayY * (y - lastY) < 0) {
      corners.push(cornerX, cornerY);
      [cornerX, cornerY, wayX, wayY] = [lastX, lastY, 0, 0];
    }
    if (!wayX && !wayY) {
      const length = Math.sqrt((x - cornerX) ** 2 + (y - cornerY) ** 2);
      if (length > FINE) [wayX, wayY] = [(x - cornerX) / length, (y - cornerY) / length];
    }
    lastX = x;
    lastY = y;
  }
  corners.push(cornerX, cornerY, lastX, lastY);
  return corners;
}

const WHOLE = [0, 1] as const;

/** The parts of the way at which a line enters the frame and leaves it; the second is smaller where it misses it. */
function clip(
  x: number,
  y: number,
  dx: number,
  dy: number,
  { width, height }: Frame,
): readonly [from: number, to: number] {
  const isInside = (x: number, y: number) =>
    x >= -MARGIN && y >= -MARGIN && x <= width + MARGIN && y <= height + MARGIN;
  if (isInside(x, y) && isInside(x + dx, y + dy)) return WHOLE;
  let [from, to] = WHOLE as readonly number[];
  for (const [start, way, size] of [
    [x, dx, width],
    [y, dy, height],
  ]) {
    const [near, far] = [-MARGIN - start, size + MARGIN - start];
    if (way) {
      from = Math.max(from, Math.min(near / way, far / way));
      to = Math.min(to, Math.max(near / way, far / way));
    } else if (near > 0 || far < 0) to = -1;
  }
  return [from, to];
}

/** A triangle that points along a direction of length 1. */
function drawArrow(path: Path2D, x: number, y: number, dx: number, dy: number): void {
  const [ax, ay] = [dx * ARROW_SIZE, dy * ARROW_SIZE];
  path.moveTo(x + ax, y + ay);
  path.lineTo(x - ax - ay, y - ay + ax);
  path.lineTo(x - ax + ay, y - ay - ax);
  path.closePath();
}
