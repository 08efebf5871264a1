import type { GeoBounds, LatLng } from './IGeoObject';

/** The smallest rectangle around places; none without any. */
export function findBounds(places: readonly LatLng[]): GeoBounds | null {
  if (!places.length) return null;
  let [south, north, west, east] = [90, -90, 180, -180];
  for (const { lat, lng } of places) {
    south = Math.min(south, lat);
    north = Math.max(north, lat);
    west = Math.min(west, lng);
    east = Math.max(east, lng);
  }
  return { southWest: { lat: south, lng: west }, northEast: { lat: north, lng: east } };
}
