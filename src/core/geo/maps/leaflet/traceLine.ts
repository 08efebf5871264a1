/** The part of the world that is drawn, in pixels at its zoom. */
export interface Frame {
  /** How many of them are one pixel of the world at zoom 0. */
  scale: number;
  left: number;
  top: number;
  width: number;
  height: number;
}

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

/** Pixels that a bend must have to be seen. */
const FINE = 1.5;

/** Pixels outside the frame where a line is cut, so that its thick end is not seen. */
const MARGIN = 20;

/**
 * Traces what a frame shows of a line, whose places are pixels of the world at zoom 0, x and y in turn. It runs
 * for each move of the map: ten thousand places must take a slow phone a few milliseconds.
 */
export function traceLine(places: readonly number[], frame: Frame): Trace {
  const { scale, left, top } = frame;
  const trace: Trace = { line: new Path2D(), arrows: new Path2D() };
  const last = places.length - 2;
  let [x, y] = [places[0] * scale - left, places[1] * scale - top];
  let done = 0;
  let isDrawing = false;
  for (let index = 2; index <= last; index += 2) {
    const dx = places[index] * scale - left - x;
    const dy = places[index + 1] * scale - top - y;
    const length = Math.sqrt(dx * dx + dy * dy);
    if (length < FINE && index < last) continue;
    const [from, to] = clip(x, y, dx, dy, frame);
    if (from < to) {
      if (!isDrawing) trace.line.moveTo(x + dx * from, y + dy * from);
      trace.line.lineTo(x + dx * to, y + dy * to);
      const first = Math.max(Math.ceil((done + length * from - ARROW_START) / ARROW_STEP), 0);
      for (let way = ARROW_START + first * ARROW_STEP - done; way < length * to; way += ARROW_STEP) {
        const part = way / length;
        drawArrow(trace.arrows, x + dx * part, y + dy * part, dx / length, dy / length);
      }
    }
    isDrawing = from < to && to === 1;
    done += length;
    x += dx;
    y += dy;
  }
  return trace;
}

/** The parts of the way at which a line enters the frame and leaves it; the second is smaller where it misses it. */
function clip(x: number, y: number, dx: number, dy: number, { width, height }: Frame): [number, number] {
  let [from, to] = [0, 1];
  const cut = (start: number, way: number, size: number) => {
    const [near, far] = [-MARGIN - start, size + MARGIN - start];
    if (way) {
      from = Math.max(from, Math.min(near / way, far / way));
      to = Math.min(to, Math.max(near / way, far / way));
    } else if (near > 0 || far < 0) to = -1;
  };
  cut(x, dx, width);
  cut(y, dy, height);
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
