import type { CallDesc } from '#core/helpers/CallDesc';
import type { Watched } from '#core/helpers/WatchHelper';
import type { IReadOnlyCollection } from './IReadOnlyCollection';

/** One call of a watched operation; `currentTarget` is the item. */
export interface ItemCall<T = unknown> extends CallDesc {
  currentTarget: T & object;
}

/** Gets the calls of a moment in one batch, in their order. */
export type ItemsWatcher<T = unknown> = (calls: ItemCall<T>[]) => void;

/** A list whose items can be watched all at once, those that come later too. */
export interface IWatchableCollectionView<T = unknown> extends IReadOnlyCollection<T> {
  /** A getter's name watches the matching setter. */
  addItemsWatch(itemFuncNames: readonly Watched<T>[] | undefined, watchFunc: ItemsWatcher<T>): void;
  removeItemsWatch(itemFuncNames: readonly Watched<T>[] | undefined, watchFunc: ItemsWatcher<T>): void;

  /** Counts a watch that somebody has on the items, so that the collection's owner learns what is of interest. */
  addWatchedItemFuncNames(itemFuncNames?: readonly string[]): void;
  removeWatchedItemFuncNames(itemFuncNames?: readonly string[]): void;
}
