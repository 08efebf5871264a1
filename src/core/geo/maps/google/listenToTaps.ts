import type { Observable } from '#core/base/Observable';
import { isDrawing } from '#core/geo/maps/drawing';
import type { ApiLine, ApiMap, ApiTap, MapApi } from './MapApi';

/** Lets a shape tell of its taps. The script keeps them from the map, which gets to hear of them here. */
export function listenToTaps(
  { event }: MapApi,
  map: ApiMap,
  drawn: ApiLine | undefined,
  shape: Observable,
  holdsTaps = false,
): void {
  drawn?.addListener('click', (tap: ApiTap) => {
    if (tap.latLng && (holdsTaps || !isDrawing(map))) shape.trigger('click', tap.latLng.toJSON());
    if (!holdsTaps) event.trigger(map, 'click', tap);
  });
}
