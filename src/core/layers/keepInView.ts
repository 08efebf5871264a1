import { findCover } from '#core/geo/maps/findCover';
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
  element: HTMLElement,
  map: IGeoMap,
  overlay: IMapOverlay,
  sheet = { bottom: 0, left: 0 },
): void {
  const projection = overlay.getProjection();
  if (!projection) return;
  // What the map's pixels count from. A menu or a bubble may stand in a box of its own there.
  const ground = element.closest<HTMLElement>('.halvern-Map-Layer')?.offsetParent ?? map.getDiv();
  const [box, view, plane] = [element, map.getDiv(), ground].map((one) => one.getBoundingClientRect());
  const pixel = projection.fromLatLngToDivPixel(map.getCenter());
  // The map may still glide there for the eye. This is how far it has to go.
  const restX = Math.round(view.x + view.width / 2 - pixel.x - plane.x);
  const restY = Math.round(view.y + view.height / 2 - pixel.y - plane.y);
  const x = findWay(box.left + restX, box.right + restX, view.left + sheet.left + SIDE, view.right - SIDE);
  const y = findWay(
    box.top + restY,
    box.bottom + restY,
    view.top + findCover(element) + TOP,
    view.bottom - sheet.bottom,
  );
  if (x || y) map.setCenter(projection.fromDivPixelToLatLng(new Point(pixel.x + x, pixel.y + y)));
}
