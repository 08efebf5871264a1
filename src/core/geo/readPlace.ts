import { GeoPoint } from '#core/math/GeoPoint';
import { readCoordinate } from './readCoordinate';

/** A place as a service may write it; none that lies nowhere on earth. */
export function readPlace(longitude: unknown, latitude: unknown): GeoPoint | undefined {
  const [lng, lat] = [readCoordinate(longitude, 180), readCoordinate(latitude, 90)];
  return Number.isNaN(lng + lat) ? undefined : new GeoPoint(lng, lat);
}
