import type { GeoBounds } from '#core/geo/IGeoObject';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';

/** Pixels that the page's header takes of the map, its buttons at either side, and what stays free around all. */
const HEADER = 56;
const SIDE = 72;
const MARGIN = 32;

/** Not even a single place is looked at from closer than so many degrees. */
const MIN_SIZE = 0.002;

/** How far to look beyond both ends of a stretch, of which so many pixels are covered there. */
function widen(from: number, to: number, pixels: number, before: number, after: number): [number, number] {
  // On a small phone, little may be left.
  const free = Math.max(pixels - before - after, pixels / 5);
  const degrees = Math.max(to - from, MIN_SIZE) / free;
  return [from - before * degrees, to + after * degrees];
}

/** Shows an area above a sheet that lies on the map. If the map still followed a vehicle, it would soon be back there. */
export function lookAt(map: GoogleMapControl, { southWest, northEast }: GeoBounds, sheet: HTMLElement): void {
  const { offsetHeight, offsetWidth } = map.get$Dom()[0];
  const below = offsetHeight - sheet.offsetTop + MARGIN;
  const [south, north] = widen(southWest.lat, northEast.lat, offsetHeight, below, HEADER + MARGIN);
  const [west, east] = widen(southWest.lng, northEast.lng, offsetWidth, SIDE, SIDE);
  const camera = map.getCamera()!;
  camera.clearWatch(true);
  camera.fitBounds({ lat: south, lng: west }, { lat: north, lng: east });
}
