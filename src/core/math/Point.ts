import { Classes } from '#core/system/Classes';

/**
 * A position or size in a plane, mostly in pixels of the screen. One made without coordinates is there to
 * be written into.
 */
export class Point {
  static {
    Classes.createClass(Point, 'core.math.Point');
  }

  constructor(
    public x: number = undefined as unknown as number,
    public y: number = undefined as unknown as number,
  ) {}

  toString(): string {
    return `x=${this.x} y=${this.y}`;
  }

  clone(): Point {
    return new Point(this.x, this.y);
  }
}
