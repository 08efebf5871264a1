import type { Watched } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import type { IWatchableCollectionView } from './IWatchableCollectionView';

export interface DependsOnItems<T> {
  /** The item operations on whose calls the outcome depends; the view then looks again. */
  watchFor?: readonly Watched<T>[];
}

/** Tells whether a view shows an item; it also gets the items kept so far and the position in the collection. */
export interface ItemFilter<T> extends DependsOnItems<T> {
  (item: T, kept: readonly T[], index: number): boolean;
}

export interface ItemSort<T> extends DependsOnItems<T> {
  (a: T, b: T): number;
}

/** A live, filtered and sorted list of the items of a collection or of another view. Its owner disposes it. */
export interface ICollectionView<T = unknown> extends IWatchableCollectionView<T> {
  getBasedCollection(): IWatchableCollectionView<T>;

  getFilters(): readonly ItemFilter<never>[];
  addFilter(filter: ItemFilter<T>): void;
  removeFilter(filter: ItemFilter<T>): void;
  removeAllFilters(): void;
  existsFilter(filter: ItemFilter<T>): boolean;

  /** The first sort counts first; a later one orders what the earlier ones rank equal. */
  getSorts(): readonly ItemSort<never>[];
  addSort(sort: ItemSort<T>): void;
  removeSort(sort: ItemSort<T>): void;
  removeAllSorts(): void;
  existsSort(sort: ItemSort<T>): boolean;
  onCBSortsChange(listener: () => void): void;
  offCBSortsChange(listener: () => void): void;

  /** Looks at all items anew, for when something changed that the filters ask for elsewhere. */
  invalidate(): void;
  /** Holds back all refreshes until the matching `unblockAutoRefresh`, which makes one of them. */
  blockAutoRefresh(): void;
  unblockAutoRefresh(): void;
  dispose(): void;
}

export const ICollectionView = Classes.createInterface<ICollectionView>(
  [
    'getBasedCollection',
    'getFilters',
    'addFilter',
    'removeFilter',
    'removeAllFilters',
    'existsFilter',
    'getSorts',
    'addSort',
    'removeSort',
    'removeAllSorts',
    'existsSort',
    'onCBSortsChange',
    'offCBSortsChange',
    'invalidate',
    'blockAutoRefresh',
    'unblockAutoRefresh',
    'dispose',
  ],
  'core.collections.ICollectionView',
);
