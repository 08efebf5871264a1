import type { GeoBounds } from '#core/geo/IGeoObject';
import { findCover } from '#core/geo/maps/findCover';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { IMap } from '#products/corvane/ui/map/Map';

/** Pixels that the buttons at either side take of the map, and what stays free around all. */
const SIDE = 72;
const MARGIN = 32;

/** Not even a single place is looked at from closer than so many degrees. */
const MIN_SIZE = 0.002;

/** Makes a stretch long enough to be looked at. */
function widen(from: number, to: number): [number, number] {
  const lack = Math.max(MIN_SIZE - (to - from), 0) / 2;
  return [from - lack, to + lack];
}

/** Pixels that a sheet takes of the map from below, or from the left where that leaves more room. */
export function measureSheet(
  { offsetHeight: height, offsetWidth: width }: HTMLElement,
  { offsetTop: top, offsetLeft, offsetWidth }: HTMLElement,
): { bottom: number; left: number } {
  const end = offsetLeft + offsetWidth;
  return width * top >= (width - end) * height ? { bottom: height - top, left: 0 } : { bottom: 0, left: end };
}

/** If the map still followed a vehicle, it would soon be back there, with the bubble that tells of it. */
export function holdStill(map: GoogleMapControl): void {
  (map.getParentPage() as IMap).closeInfos();
  map.getCamera()!.clearWatch(true);
}

/** Shows an area above a sheet that lies on the map, or to its right where that leaves more room. */
export function lookAt(map: GoogleMapControl, { southWest, northEast }: GeoBounds, sheet: HTMLElement): void {
  const [south, north] = widen(southWest.lat, northEast.lat);
  const [west, east] = widen(southWest.lng, northEast.lng);
  const [ground] = map.get$Dom();
  const { bottom, left } = measureSheet(ground, sheet);
  holdStill(map);
  map.getMap()!.fitBounds(
    { southWest: { lat: south, lng: west }, northEast: { lat: north, lng: east } },
    {
      top: findCover(ground) + MARGIN,
      right: SIDE,
      bottom: bottom + MARGIN,
      left: left ? left + MARGIN : SIDE,
    },
  );
}
