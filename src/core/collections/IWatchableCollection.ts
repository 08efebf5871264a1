import type { IWatchableCollectionView } from './IWatchableCollectionView';

/** A list that knows whether anybody is interested in it, so that its owner can spare the work of keeping it fresh. */
export interface IWatchableCollection<T = unknown> extends IWatchableCollectionView<T> {
  /** To be told of each change, watch `getWatched`. */
  getWatched(): boolean;
  /** From now on watches of other operations than these show no interest. */
  setWatchedItemFuncNamesFilter(itemFuncNames?: readonly string[]): void;
}
