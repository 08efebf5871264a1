import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import { Collection } from './Collection';
import { CollectionView } from './CollectionView';
import { ICollectionView } from './ICollectionView';
import { IReadOnlyCollection } from './IReadOnlyCollection';
import type { IWatchableCollectionView } from './IWatchableCollectionView';

/** What can be shown as a list. */
export type ListData<T> = IWatchableCollectionView<T> | HashTable<T> | readonly T[] | null | undefined;

/** Makes a collection or a live view of whatever a list is given as its data. */
export class CollectionViewHelper {
  static {
    Classes.createClass(CollectionViewHelper, 'core.collections.CollectionViewHelper');
  }

  /** A collection or view itself; else a collection over the very array, or of the values of a record. */
  static createCollection<T>(data: ListData<T>): IWatchableCollectionView<T>;
  static createCollection<T>(data: Record<string, T>): IWatchableCollectionView<T>;
  static createCollection(data: unknown): IWatchableCollectionView;
  static createCollection(data: unknown): IWatchableCollectionView {
    if (Classes.is(data, IReadOnlyCollection)) return data as IWatchableCollectionView;
    if (data instanceof HashTable) return new Collection(data.toArray() as unknown[]);
    return new Collection(Array.isArray(data) ? data : Object.values(data ?? {}));
  }

  /** A view itself; else a new one, which the caller disposes. */
  static createCollectionView<T>(data: ListData<T>): ICollectionView<T>;
  static createCollectionView<T>(data: Record<string, T>): ICollectionView<T>;
  static createCollectionView(data: unknown): ICollectionView;
  static createCollectionView(data: unknown): ICollectionView {
    const collection = CollectionViewHelper.createCollection(data);
    return Classes.is(collection, ICollectionView) ? collection : new CollectionView(collection);
  }
}
