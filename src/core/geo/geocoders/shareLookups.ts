import { type Outcome, rejected } from '#core/base/Deferred';
import { UsageCache } from '#core/collections/caches/UsageCache';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { create } from '#core/system/create';

export type Lookup<T> = Outcome<[T], RequestFailure>;

/**
 * Remembers look-ups by what was asked, as long as the application runs: who asks the same gets the same
 * answer, also while it is on its way. One that failed is begun anew.
 */
export function shareLookups<T>(): (key: string, look: () => Lookup<T>) => Lookup<T> {
  const lookups = create(UsageCache<Lookup<T>>, { maxSize: 200, cleanupSize: 0.3 });
  return (key, look) => {
    if (!urls.BASE_GEOCODING_URL) return rejected(undefined, -1, 'no geocoder');
    const known = lookups.getItem(key);
    if (known && known.state() !== 'rejected') return known;
    const lookup = look();
    lookups.addItem(key, lookup);
    return lookup;
  };
}
