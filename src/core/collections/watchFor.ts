import type { Watched } from '#core/helpers/WatchHelper';
import type { ItemFilter, ItemSort } from './ICollectionView';

/** Lets views ask a filter or a sort again after a call of these operations of any item. */
export function watchFor<T>(names: readonly Watched<T>[], filter: (item: T) => boolean): ItemFilter<T>;
export function watchFor<T>(names: readonly Watched<T>[], sort: (a: T, b: T) => number): ItemSort<T>;
export function watchFor(names: readonly string[], func: object): object {
  return Object.assign(func, { watchFor: names });
}
