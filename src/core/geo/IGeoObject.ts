import type { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';

/** A place in degrees. A `GeoPoint` may be an empty one, this never. */
export interface LatLng {
  lat: number;
  lng: number;
}

/** A rectangle on the map by two of its corners. */
export interface GeoBounds {
  southWest: LatLng;
  northEast: LatLng;
}

/** Anything that has a place on the map. */
export interface IGeoObject {
  getPos(): GeoPoint | null;
  setPos(pos: GeoPoint | null, ...more: unknown[]): void;
  /** Whether there is a position; a coordinate of exactly 0 stands for none. */
  isHasPos(): boolean;
  getBounds(): GeoBounds | null;
  setBounds(bounds: GeoBounds | null): void;
}

export const IGeoObject = Classes.createInterface<IGeoObject>(
  ['getPos', 'setPos', 'isHasPos', 'getBounds', 'setBounds'],
  'core.geo.IGeoObject',
);
