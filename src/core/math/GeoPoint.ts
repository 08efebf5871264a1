import { Classes } from '#core/system/Classes';

/** A geographic position in degrees. The longitude comes first. */
export class GeoPoint {
  static {
    Classes.createClass(GeoPoint, 'core.math.GeoPoint');
  }

  constructor(
    public lng?: number,
    public lat?: number,
  ) {}

  static fromJSON({ lng, lat }: { lng: number; lat: number }): GeoPoint {
    return new GeoPoint(lng, lat);
  }

  toString(): string {
    return `lng=${this.lng} lat=${this.lat}`;
  }

  clone(): GeoPoint {
    return new GeoPoint(this.lng, this.lat);
  }

  /** A coordinate of exactly 0 stands for no position. */
  isValid(): this is { lng: number; lat: number } {
    const isCoordinate = (value: unknown) => typeof value === 'number' && Boolean(value);
    return isCoordinate(this.lng) && isCoordinate(this.lat);
  }

  toJSON(): { lng?: number; lat?: number } {
    return { lng: this.lng, lat: this.lat };
  }
}
