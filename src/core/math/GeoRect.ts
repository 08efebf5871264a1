import { Classes } from '#core/system/Classes';
import type { GeoPoint } from './GeoPoint';

/** A geographic rectangle by its left top and right bottom corners. */
export class GeoRect {
  static {
    Classes.createClass(GeoRect, 'core.math.GeoRect');
  }

  constructor(
    public ltPoint: GeoPoint,
    public rbPoint: GeoPoint,
  ) {}

  toString(): string {
    return `ltPoint=${this.ltPoint} rbPoint=${this.rbPoint}`;
  }

  /** The new rectangle shares its corners with this one. */
  clone(): GeoRect {
    return new GeoRect(this.ltPoint, this.rbPoint);
  }
}
