import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { settings } from '#platform/settings';
import { loadMapApi } from './google/loadMapApi';
import type { GeoMapOptions, IGeoMap } from './IGeoMap';

export type MapMaker = (div: HTMLElement, options: GeoMapOptions) => IGeoMap;

/** Fetches what draws this deployment's maps. That is heavy, so it comes with the first map. */
export function loadMapMaker(): Outcome<[MapMaker]> {
  if (settings.mapProvider)
    return loadMapApi().then((api) =>
      fromPromise(
        import('./google/GoogleMap').then(
          ({ GoogleMap }): MapMaker =>
            (div, options) =>
              new GoogleMap(api, div, options),
        ),
      ),
    );
  // A slow phone reads the library by itself, before it does anything with it. Of a failure the next line tells.
  import('leaflet').catch(() => undefined);
  return fromPromise(
    import('./leaflet/LeafletMap').then(
      ({ LeafletMap }): MapMaker =>
        (div, options) =>
          new LeafletMap(div, options),
    ),
  );
}
