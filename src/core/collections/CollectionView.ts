import { CallbackList } from '#core/base/CallbackList';
import { Classes } from '#core/system/Classes';
import { HashFunc, type ItemHashFunc } from '#core/utils/HashFunc';
import { BaseWatchableCollectionView } from './BaseWatchableCollectionView';
import { CollectionChange } from './CollectionChange';
import { type DependsOnItems, ICollectionView, type ItemFilter, type ItemSort } from './ICollectionView';
import type { IWatchableCollectionView } from './IWatchableCollectionView';

/** An item that the view shows. */
interface Row<T> {
  key: unknown;
  item: T;
  /** Its place before sorting. */
  position: number;
  /** The refresh that kept it last. A number is twice as fast here as a set of those that were kept. */
  stamp: number;
}

/**
 * A live, filtered and sorted list of a collection's items, which need distinct keys. Each change of the
 * collection is followed by a refresh of the whole, which starts from the order that stood before: sorting
 * a list that is nearly sorted costs little.
 */
export class CollectionView<T = unknown>
  extends BaseWatchableCollectionView<T>
  implements ICollectionView<T>
{
  static {
    Classes.createClass(CollectionView, 'core.collections.CollectionView');
    Classes.inherit(CollectionView, ICollectionView);
  }

  protected m_array: readonly T[] = [];
  private m_rows: Row<T>[] = [];
  private readonly m_rowsByKey = new Map<unknown, Row<T>>();
  private m_stamp = 0;
  private readonly m_filters: ItemFilter<T>[] = [];
  private readonly m_sorts: ItemSort<T>[] = [];
  private readonly m_cbSortsChange = new CallbackList<[]>();
  private m_blocks = 0;
  private m_isRefreshPending = false;
  private m_isSortsChangePending = false;
  private readonly m_invalidate = () => this.invalidate();

  constructor(
    private readonly m_collection: IWatchableCollectionView<T>,
    private m_itemHashFunc: ItemHashFunc<T> = HashFunc.detectFn,
  ) {
    super();
    m_collection.onCBChange(this.m_invalidate);
    this.refresh();
  }

  getItem(index: number): T | undefined {
    return this.getItemAt(index);
  }

  getBasedCollection(): IWatchableCollectionView<T> {
    return this.m_collection;
  }

  override addWatchedItemFuncNames(itemFuncNames?: readonly string[]): void {
    this.m_collection.addWatchedItemFuncNames(itemFuncNames);
  }

  override removeWatchedItemFuncNames(itemFuncNames?: readonly string[]): void {
    this.m_collection.removeWatchedItemFuncNames(itemFuncNames);
  }

  getFilters(): readonly ItemFilter<never>[] {
    return this.m_filters;
  }

  addFilter(filter: ItemFilter<T>): void {
    this.addOp(this.m_filters, filter);
  }

  removeFilter(filter: ItemFilter<T>): void {
    this.removeOps(this.m_filters, [filter]);
  }

  removeAllFilters(): void {
    this.removeOps(this.m_filters, this.m_filters);
  }

  existsFilter(filter: ItemFilter<T>): boolean {
    return this.m_filters.includes(filter);
  }

  getSorts(): readonly ItemSort<never>[] {
    return this.m_sorts;
  }

  addSort(sort: ItemSort<T>): void {
    if (this.addOp(this.m_sorts, sort)) this.fireSortsChange();
  }

  removeSort(sort: ItemSort<T>): void {
    if (this.removeOps(this.m_sorts, [sort])) this.fireSortsChange();
  }

  removeAllSorts(): void {
    if (this.removeOps(this.m_sorts, this.m_sorts)) this.fireSortsChange();
  }

  existsSort(sort: ItemSort<T>): boolean {
    return this.m_sorts.includes(sort);
  }

  onCBSortsChange(listener: () => void): void {
    this.m_cbSortsChange.addOnce(listener);
  }

  offCBSortsChange(listener: () => void): void {
    this.m_cbSortsChange.remove(listener);
  }

  invalidate(): void {
    this.m_isRefreshPending = this.m_blocks > 0;
    if (this.m_isRefreshPending) return;
    const flags = this.refresh();
    if (flags) this.m_cbChange.fire(flags);
  }

  blockAutoRefresh(): void {
    this.m_blocks++;
  }

  unblockAutoRefresh(): void {
    if (this.m_blocks === 0 || --this.m_blocks > 0) return;
    if (this.m_isRefreshPending) this.invalidate();
    if (this.m_isSortsChangePending) this.fireSortsChange();
  }

  /** Leaves the collection for good. What the view shows stays as it is. */
  dispose(): void {
    this.m_collection.offCBChange(this.m_invalidate);
    this.blockAutoRefresh();
    this.removeAllFilters();
    this.removeAllSorts();
    this.removeAllItemsWatches();
  }

  private fireSortsChange(): void {
    this.m_isSortsChangePending = this.m_blocks > 0;
    if (!this.m_isSortsChangePending) this.m_cbSortsChange.fire();
  }

  private addOp<O extends DependsOnItems<T>>(ops: O[], op: O): boolean {
    if (ops.includes(op)) return false;
    ops.push(op);
    this.m_collection.addItemsWatch(op.watchFor, this.m_invalidate);
    this.invalidate();
    return true;
  }

  private removeOps<O extends DependsOnItems<T>>(ops: O[], leaving: readonly O[]): boolean {
    const removed = ops.filter((op) => leaving.includes(op));
    if (!removed.length) return false;
    for (const op of removed) ops.splice(ops.indexOf(op), 1);
    const needed = [...this.m_filters, ...this.m_sorts].flatMap((op) => op.watchFor ?? []);
    const names = removed.flatMap((op) => op.watchFor ?? []).filter((name) => !needed.includes(name));
    this.m_collection.removeItemsWatch(names, this.m_invalidate);
    this.invalidate();
    return true;
  }

  /** Brings the list up to date and answers what that changed. */
  private refresh(): number {
    const stamp = ++this.m_stamp;
    const kept = this.filter();
    const entered: Row<T>[] = [];
    let isMoved = this.m_sorts.length > 0 && kept.length > 0;
    kept.forEach((item, position) => {
      const key = this.m_itemHashFunc(item);
      const row = this.m_rowsByKey.get(key);
      // Another object under a known key, or an item with another key than before, enters anew.
      if (row?.item !== item || row.stamp === stamp) {
        entered.push({ key, item, position, stamp });
        return;
      }
      isMoved ||= this.m_array[position] !== item;
      row.position = position;
      row.stamp = stamp;
    });
    const left = this.m_rows.filter((row) => row.stamp !== stamp);
    for (const { key, item } of left) {
      this.m_rowsByKey.delete(key);
      this.removeWatchFuncs(item);
    }
    for (const row of entered) {
      this.m_rowsByKey.set(row.key, row);
      this.addWatchFuncs(row.item);
    }
    this.m_rows = [...this.m_rows.filter((row) => row.stamp === stamp), ...entered];
    this.m_rows.sort((a, b) => this.sortFunc(a.item, b.item) || a.position - b.position);
    this.m_array = this.m_rows.map((row) => row.item);

    const { ADD, REMOVE, CLEAR, REFRESH } = CollectionChange;
    const leaving = kept.length ? REMOVE : REMOVE | CLEAR;
    return (entered.length && ADD) | (left.length && leaving) | (isMoved ? REFRESH : 0);
  }

  private filter(): T[] {
    const items = this.m_collection.toArray();
    if (this.m_itemHashFunc === HashFunc.detectFn && items.length)
      this.m_itemHashFunc = HashFunc.findHashFunc(items[0]);
    const kept: T[] = [];
    items.forEach((item, index) => {
      if (this.m_filters.every((filter) => filter(item, kept, index))) kept.push(item);
    });
    return kept;
  }

  private sortFunc(a: T, b: T): number {
    for (const sort of this.m_sorts) {
      const order = sort(a, b);
      if (order) return order;
    }
    return 0;
  }
}
