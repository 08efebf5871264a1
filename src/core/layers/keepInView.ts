import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import { Point } from '#core/math/Point';

/** What the buttons of the map take at either side, and above a line by which a box may still grow. */
const SIDE = 60;
const TOP = 32;

/** How far to go so that a stretch from `low` to `high` lies between two limits. */
const findWay = (low: number, high: number, min: number, max: number): number =>
  Math.min(low - min, 0) || Math.max(high - max, 0);

/**
 * Moves the map as far as it needs for an element that stands on it to be seen as a whole, above a sheet that takes
 * so many pixels, or to its right.
 */
export function keepInView(
  element: Element,
  map: IGeoMap,
  overlay: IMapOverlay,
  sheet = { bottom: 0, left: 0 },
): void {
  const [box, view] = [element, map.getDiv()].map((one) => one.getBoundingClientRect());
  const x = findWay(box.left, box.right, view.left + sheet.left + SIDE, view.right - SIDE);
  // The page's header may lie on the map.
  const covered = Number.parseFloat(getComputedStyle(element).getPropertyValue('--map-top')) || 0;
  const y = findWay(box.top, box.bottom, view.top + covered + TOP, view.bottom - sheet.bottom);
  const projection = overlay.getProjection();
  if (!projection || !(x || y)) return;
  const pixel = projection.fromLatLngToDivPixel(map.getCenter());
  map.setCenter(projection.fromDivPixelToLatLng(new Point(pixel.x + x, pixel.y + y)));
}
