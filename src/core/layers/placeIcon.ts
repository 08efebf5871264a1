import type { IMapOverlay, LatLng } from '#core/geo/maps/IGeoMap';
import { fromCorner } from '#core/resources/fromCorner';
import type { IImageDesc } from '#core/resources/IImageDesc';

/**
 * Puts a view's element where its icon stands on a place of the map. With a shift it stands as many icons
 * further to the right.
 */
export function placeIcon(
  $view: JQuery,
  { anchor, w = 0 }: IImageDesc,
  place: LatLng,
  overlay?: IMapOverlay,
  shift = 0,
): void {
  const pixel = overlay?.getProjection()?.fromLatLngToDivPixel(place);
  const { x, y } = fromCorner(anchor);
  if (pixel) $view.css({ left: pixel.x - x + shift * w, top: pixel.y - y });
}
