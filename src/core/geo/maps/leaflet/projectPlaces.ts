import type { LatLng } from '#core/geo/maps/IGeoMap';

/** The side of the world at zoom 0, in pixels. */
const WORLD = 256;

/** Adds places to a list of pixels of the world at zoom 0, x and y in turn. */
export function projectPlaces(places: readonly LatLng[], pixels: number[]): void {
  for (const { lat, lng } of places) {
    const sine = Math.sin((lat * Math.PI) / 180);
    const height = Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI);
    pixels.push(WORLD * (0.5 + lng / 360), WORLD * (0.5 - height));
  }
}
