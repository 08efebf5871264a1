import type { Watched } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import { BaseChangable } from '#core/utils/BaseChangable';
import { looselyEqual } from '#core/utils/looselyEqual';
import { IReadOnlyCollection } from './IReadOnlyCollection';
import type { ItemsWatcher, IWatchableCollectionView } from './IWatchableCollectionView';
import { WatchFuncDesc } from './WatchFuncDesc';

/** What collections and their views share: reading the items, and watching operations of all of them. */
export abstract class BaseWatchableCollectionView<T>
  extends BaseChangable
  implements IWatchableCollectionView<T>
{
  static {
    Classes.createClass(BaseWatchableCollectionView, 'core.collections.BaseWatchableCollectionView');
    Classes.inherit(BaseWatchableCollectionView, IReadOnlyCollection);
  }

  protected abstract m_array: readonly T[];
  private readonly m_watchFuncDescs = new Map<ItemsWatcher<never>, WatchFuncDesc>();

  getLength(): number {
    return this.m_array.length;
  }

  getItemAt(index: number): T | undefined {
    return this.m_array[index];
  }

  indexOf(item: T): number {
    return this.m_array.indexOf(item);
  }

  /** Calls the function for the items that are there now, whatever it changes. */
  forEach(callback: (item: T, index: number) => void): void {
    [...this.m_array].forEach((item, index) => {
      callback(item, index);
    });
  }

  toArray(clone?: false): readonly T[];
  toArray(clone: true): T[];
  toArray(clone = false): readonly T[] {
    return clone ? [...this.m_array] : this.m_array;
  }

  findFirst(accepts: (item: T) => boolean): T | null;
  findFirst(getterName: keyof T & string, value: unknown, cached?: boolean): T | null;
  findFirst(search: ((item: T) => boolean) | (keyof T & string), value?: unknown): T | null {
    const accepts =
      typeof search === 'function'
        ? search
        : (item: T) => looselyEqual((item[search] as () => unknown).call(item), value);
    return this.m_array.find(accepts) ?? null;
  }

  addItemsWatch(itemFuncNames: readonly Watched<T>[] | undefined, watchFunc: ItemsWatcher<T>): void {
    const desc = this.m_watchFuncDescs.get(watchFunc) ?? new WatchFuncDesc(watchFunc);
    const added = [...new Set(itemFuncNames)].filter((name) => !desc.names.has(name));
    if (!added.length) return;
    this.m_watchFuncDescs.set(watchFunc, desc);
    for (const name of added) desc.names.add(name);
    for (const item of this.m_array) desc.watch(item, added);
    this.addWatchedItemFuncNames(added);
  }

  removeItemsWatch(itemFuncNames: readonly Watched<T>[] | undefined, watchFunc: ItemsWatcher<T>): void {
    const desc = this.m_watchFuncDescs.get(watchFunc);
    const removed = [...(desc?.names ?? [])].filter((name) => itemFuncNames?.includes(name as Watched<T>));
    if (!desc || !removed.length) return;
    for (const name of removed) desc.names.delete(name);
    if (!desc.names.size) this.m_watchFuncDescs.delete(watchFunc);
    for (const item of this.m_array) desc.unwatch(item, removed);
    this.removeWatchedItemFuncNames(removed);
  }

  abstract addWatchedItemFuncNames(itemFuncNames?: readonly string[]): void;

  abstract removeWatchedItemFuncNames(itemFuncNames?: readonly string[]): void;

  protected addWatchFuncs(item: T): void {
    for (const desc of this.m_watchFuncDescs.values()) desc.watch(item);
  }

  protected removeWatchFuncs(item: T): void {
    for (const desc of this.m_watchFuncDescs.values()) desc.unwatch(item);
  }

  /** Forgets all watches, and the calls that are still to be told. */
  protected removeAllItemsWatches(): void {
    for (const desc of this.m_watchFuncDescs.values()) {
      desc.cancel();
      for (const item of this.m_array) desc.unwatch(item);
      this.removeWatchedItemFuncNames([...desc.names]);
    }
    this.m_watchFuncDescs.clear();
  }
}
