import type { ListData } from '#core/collections/CollectionViewHelper';
import type { ItemFilter, ItemSort } from '#core/collections/ICollectionView';
import type { Watched } from '#core/helpers/WatchHelper';
import type { IUIControl } from './IUIControl';
import type { ListRow, RowRenderer } from './ListRow';

export interface ListDataOptions<T = unknown> {
  /** With these the list shows a view of its own, which it also releases. */
  sort?: ItemSort<T>;
  filters?: readonly ItemFilter<T>[];
  /** The data never change: binding the same again does nothing. */
  staticData?: boolean;
  /** What was there before under the same key keeps its row, which is only filled anew. */
  getKey?: (item: T) => unknown;
  autoSelectSingleItem?: boolean;
}

export interface SelectionOptions {
  /** The listeners hear of it. */
  trigger?: boolean;
  scrollTo?: boolean;
  /** The row whose tap it was. */
  row?: ListRow;
}

/** Hears of the chosen item, or of none when the selection ends. */
export type SelectionListener<T> = (item: T | undefined) => void;

/** Shows items as rows and lets the user choose among them. */
export interface IList<T = unknown> extends IUIControl {
  setDataProvider(provider: ListData<T>, options?: ListDataOptions<T>): void;
  /** -1 when nothing is selected. */
  getSelectedIndex(): number;
  setSelectedIndex(index: number, options?: SelectionOptions): void;
  getSelectedItem(): T | undefined;
  setSelectedItem(item: T | null | undefined, options?: SelectionOptions): void;
  getMultipleSelectionEnabled(): boolean;
  setMultipleSelectionEnabled(enabled: boolean): void;
  /** Nothing when only one item can be selected at a time. */
  getMultipleSelected(): T[] | undefined;
  setMultipleSelected(items: readonly T[] | null | undefined): void;
  /** Draws the rows of these items anew, or all of them. */
  invalidateData(items?: readonly T[]): void;
  /** Draws an item's row anew after each call of these operations on it. */
  addItemsWatch(itemFuncNames: readonly Watched<T>[]): void;
  setRenderer(renderer: RowRenderer<T>): void;
  /** Draws a row anew when it is selected or no longer so. */
  setIsRenderOnSelection(isRenderOnSelection: boolean): void;
  addCBSelectedItem(listener: SelectionListener<T>): void;
  removeCBSelectedItem(listener: SelectionListener<T>): void;
  scrollToItem(item: T | null | undefined): void;
}
