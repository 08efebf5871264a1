import { Classes } from '#core/system/Classes';
import type { ChangeListener } from '#core/utils/IChangable';
import { BaseWatchableCollectionView } from './BaseWatchableCollectionView';
import type { IWatchableCollection } from './IWatchableCollection';

/** An observable list without the operations that change it: those go by position or by key. */
export abstract class BaseCollection<T>
  extends BaseWatchableCollectionView<T>
  implements IWatchableCollection<T>
{
  static {
    Classes.createClass(BaseCollection, 'core.collections.BaseCollection');
  }

  private m_openBatches = 0;
  private m_changeFlags = 0;
  private m_watched = false;
  private readonly m_watchedItemFuncNames = new Map<string, number>();
  private m_watchedItemFuncNamesFilter: readonly string[] = [];
  private readonly m_findCache = new Map<string, Map<unknown, T | null>>();

  override findFirst(accepts: (item: T) => boolean): T | null;
  override findFirst(getterName: keyof T & string, value: unknown, cached?: boolean): T | null;
  override findFirst(
    search: ((item: T) => boolean) | (keyof T & string),
    value?: unknown,
    cached = false,
  ): T | null {
    if (typeof search === 'function') return super.findFirst(search);
    if (!cached) return super.findFirst(search, value);
    const found = this.m_findCache.get(search) ?? new Map<unknown, T | null>();
    this.m_findCache.set(search, found);
    if (!found.has(value)) found.set(value, super.findFirst(search, value));
    return found.get(value) ?? null;
  }

  override onCBChange(listener: ChangeListener): boolean {
    const isAdded = super.onCBChange(listener);
    this.doSetWatched();
    return isAdded;
  }

  override offCBChange(listener: ChangeListener): boolean {
    const isRemoved = super.offCBChange(listener);
    this.doSetWatched();
    return isRemoved;
  }

  getWatched(): boolean {
    return this.m_watched;
  }

  override addWatchedItemFuncNames(itemFuncNames: readonly string[] = []): void {
    const counts = this.m_watchedItemFuncNames;
    for (const name of itemFuncNames) counts.set(name, (counts.get(name) ?? 0) + 1);
    this.doSetWatched();
  }

  override removeWatchedItemFuncNames(itemFuncNames: readonly string[] = []): void {
    const counts = this.m_watchedItemFuncNames;
    for (const name of itemFuncNames) {
      const left = (counts.get(name) ?? 0) - 1;
      if (left > 0) counts.set(name, left);
      else counts.delete(name);
    }
    this.doSetWatched();
  }

  setWatchedItemFuncNamesFilter(itemFuncNames: readonly string[] = []): void {
    this.m_watchedItemFuncNamesFilter = itemFuncNames;
    this.doSetWatched();
  }

  beginChange(): void {
    if (this.m_openBatches++ === 0) this.m_changeFlags = 0;
  }

  endChange(): void {
    if (this.m_openBatches === 0 || --this.m_openBatches > 0) return;
    if (this.m_changeFlags) this.m_cbChange.fire(this.m_changeFlags);
  }

  /** Called by this class alone; whoever wants to know watches `getWatched`. */
  __setWatched(watched: boolean): void {
    this.m_watched = watched;
  }

  /** To be called after each change of the list. */
  protected onItemsChanged(flags: number, entered: readonly T[], left: readonly T[]): void {
    for (const item of left) this.removeWatchFuncs(item);
    for (const item of entered) this.addWatchFuncs(item);
    this.m_findCache.clear();
    if (this.m_openBatches) this.m_changeFlags |= flags;
    else this.m_cbChange.fire(flags);
  }

  private doSetWatched(): void {
    const names = this.m_watchedItemFuncNames;
    const filter = this.m_watchedItemFuncNamesFilter;
    const isItemWatched = filter.length ? filter.some((name) => names.has(name)) : names.size > 0;
    const isWatched = this.m_cbChange.getLength() > 0 || isItemWatched;
    if (isWatched !== this.m_watched) this.__setWatched(isWatched);
  }
}
