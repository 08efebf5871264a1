import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { readGlobal, runScript } from '#platform/script';
import { settings } from '#platform/settings';
import type { MapApi } from './MapApi';

const CALLBACK = 'onMapScriptLoaded';

let loaded: Outcome<[MapApi]> | undefined;
let language: string | undefined;

/** Runs the map provider's script, once for all maps. One that has failed is run again, as is one of another language. */
export function loadMapApi(): Outcome<[MapApi]> {
  const locale = appDomain.app.getLocale();
  if (!loaded || loaded.state() === 'rejected' || locale !== language) {
    language = locale;
    const query = new URLSearchParams({ callback: CALLBACK, language });
    if (consts.GOOGLE_MAP_KEY) query.set('key', consts.GOOGLE_MAP_KEY);
    if (settings.googleMapVersion) query.set('v', settings.googleMapVersion);
    const script = runScript(`//${settings.mapProvider}/maps/api/js?${query}`, CALLBACK);
    loaded = fromPromise(script.then(() => (readGlobal('google') as { maps: MapApi }).maps));
  }
  return loaded;
}
