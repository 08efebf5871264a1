import type { Place } from '../world/town';

/** In degrees of latitude; those of longitude are shorter here. */
export const distance = (a: Place, b: Place): number => Math.hypot(a.lat - b.lat, (a.lng - b.lng) * 0.6);

/** A place on the way from one to another, moved to the side by a part of its length. */
export const beside = (from: Place, to: Place, part: number, side: number): Place => ({
  lat: from.lat + (to.lat - from.lat) * part + (to.lng - from.lng) * 0.6 * side,
  lng: from.lng + (to.lng - from.lng) * part - ((to.lat - from.lat) / 0.6) * side,
});
