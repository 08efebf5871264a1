import { fromPromise } from '#core/base/fromPromise';
import { shareAnswer } from '#core/base/shareAnswer';
import { readGlobal, runScript } from '#platform/script';
import { settings } from '#platform/settings';
import type { BaiduApi } from './BaiduApi';

/** Not that of another map on the page. */
const CALLBACK = `onMapScriptLoaded${Date.now()}`;

/** Runs the second map provider's script, once for all maps; one that has failed is run again. */
export const loadBaiduApi = shareAnswer(() => {
  const query = new URLSearchParams({ v: '2.0', callback: CALLBACK, ak: settings.baiduMapKey });
  const script = runScript(`//${settings.baiduMapProvider}/api?${query}`, CALLBACK);
  return fromPromise(script.then(() => readGlobal('BMap') as BaiduApi));
});
