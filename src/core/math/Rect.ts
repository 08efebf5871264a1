import { Classes } from '#core/system/Classes';
import { Point } from './Point';

/** An axis-aligned rectangle by its corner of smallest coordinates and its size. */
export class Rect {
  static {
    Classes.createClass(Rect, 'core.math.Rect');
  }

  constructor(
    public x: number,
    public y: number,
    public width: number,
    public height: number,
  ) {}

  getCenter(): Point {
    return new Point(this.x + this.width * 0.5, this.y + this.height * 0.5);
  }

  copyFrom({ x, y, width, height }: Rect): void {
    Object.assign(this, { x, y, width, height });
  }

  /** Rectangles whose edges only touch intersect. */
  rectIsIntersect(other: Rect): boolean {
    return (
      this.x + this.width >= other.x &&
      this.x <= other.x + other.width &&
      this.y + this.height >= other.y &&
      this.y <= other.y + other.height
    );
  }

  xyInRect(px: number, py: number): boolean {
    const [dx, dy] = [px - this.x, py - this.y];
    return dx >= 0 && dx <= this.width && dy >= 0 && dy <= this.height;
  }

  /** Writes the part of this rectangle inside `clip` into `out`; beside each other they give a negative size. */
  clippedRect(clip: Rect, out: Rect): Rect {
    const right = Math.min(this.x + this.width, clip.x + clip.width);
    const bottom = Math.min(this.y + this.height, clip.y + clip.height);
    out.x = Math.max(this.x, clip.x);
    out.y = Math.max(this.y, clip.y);
    out.width = right - out.x;
    out.height = bottom - out.y;
    return out;
  }

  equals({ x, y, width, height }: Rect): boolean {
    return this.x === x && this.y === y && this.width === width && this.height === height;
  }

  toString(): string {
    return `x=${this.x} y=${this.y} width=${this.width} height=${this.height}`;
  }

  /** Grows until it holds the other rectangle too; with `reset` it starts as a copy of it. */
  expand(rect: Rect, reset = false): void {
    if (reset) {
      this.copyFrom(rect);
      return;
    }
    const right = Math.max(this.x + this.width, rect.x + rect.width);
    const bottom = Math.max(this.y + this.height, rect.y + rect.height);
    this.x = Math.min(this.x, rect.x);
    this.y = Math.min(this.y, rect.y);
    this.width = right - this.x;
    this.height = bottom - this.y;
  }
}
