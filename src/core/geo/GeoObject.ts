import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import { type GeoBounds, IGeoObject } from './IGeoObject';

export interface GeoOptions {
  lat?: number;
  lng?: number;
}

/**
 * Gives a class a place on the map. Whoever follows such an object watches its `setPos`, so a position is
 * always replaced and never changed in itself.
 */
// biome-ignore lint/suspicious/noExplicitAny: the language asks for it in a class that extends any other
export function Geographic<B extends abstract new (...args: any[]) => object>(Base: B) {
  abstract class Placed extends Base implements IGeoObject {
    static {
      Classes.createClass(Placed);
      Classes.inherit(Placed, IGeoObject);
    }

    /** Where the object was before its last move. */
    protected m_prevPos: GeoPoint | null = null;
    protected m_pos: GeoPoint | null = null;
    protected m_bounds: GeoBounds | null = null;

    getPos(): GeoPoint | null {
      return this.m_pos;
    }

    setPos(pos: GeoPoint | null, ...more: unknown[]): void {
      this.m_prevPos = this.m_pos;
      this.m_pos = pos;
      this.onSetPos(pos, ...more);
    }

    isHasPos(): boolean {
      return this.m_pos?.isValid() ?? false;
    }

    getBounds(): GeoBounds | null {
      return this.m_bounds;
    }

    setBounds(bounds: GeoBounds | null): void {
      this.m_bounds = bounds;
    }

    /** Lets a derived class follow its own moves before anybody else hears of them. */
    protected onSetPos(_pos: GeoPoint | null, ..._more: unknown[]): void {}

    /** The place that options tell; without one an empty point. */
    protected initPos({ lat, lng }: GeoOptions = {}): void {
      this.m_pos = lat ? new GeoPoint(lng, lat) : new GeoPoint();
    }
  }
  return Placed;
}

/** An object with a place on the map. */
export class GeoObject extends Geographic(class {}) {
  static {
    Classes.createClass(GeoObject, 'core.geo.GeoObject');
  }

  construct(options?: GeoOptions): void {
    this.initPos(options);
  }
}
