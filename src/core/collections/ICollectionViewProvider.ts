import type { ICollectionView, ItemFilter, ItemSort } from './ICollectionView';

export type ViewListener<T> = (view: ICollectionView<T> | undefined) => void;

/** Hands out a view that may be replaced; sorts and filters asked for here go along to each new one. */
export interface ICollectionViewProvider<T = unknown> {
  getCollectionView(): ICollectionView<T> | undefined;
  onCBNewCollectionView(listener: ViewListener<T>): boolean;
  offCBNewCollectionView(listener: ViewListener<T>): boolean;
  addSort(sort: ItemSort<T>): void;
  removeSort(sort: ItemSort<T>): void;
  addFilter(filter: ItemFilter<T>): void;
  removeFilter(filter: ItemFilter<T>): void;
}
