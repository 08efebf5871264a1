import { Classes } from '#core/system/Classes';
import { BaseCollection } from './BaseCollection';
import { CollectionChange } from './CollectionChange';
import type { IWatchableCollection } from './IWatchableCollection';

/** An observable list that is changed by position. */
export interface ICollection<T = unknown> extends IWatchableCollection<T> {
  push(item: T): void;
  addItemAt(item: T, index: number): void;
  setItemAt(item: T, index: number): void;
  removeItemAt(index: number): void;
  removeAllItems(): void;

  /** Holds back the notices until the matching `endChange`, which gives them as one. */
  beginChange(): void;
  endChange(): void;
}

/** An observable list that is changed by position. It works on the very array that it is given. */
export class Collection<T = unknown> extends BaseCollection<T> implements ICollection<T> {
  static {
    Classes.createClass(Collection, 'core.collections.Collection');
  }

  constructor(protected override readonly m_array: T[] = []) {
    super();
  }

  getItem(index: number): T | undefined {
    return this.getItemAt(index);
  }

  /** A new collection of the items from `start` up to `end`; negative positions count from the end. */
  slice(start?: number, end?: number): Collection<T> {
    return new Collection(this.m_array.slice(start, end));
  }

  push(item: T): void {
    this.addItemAt(item, this.m_array.length);
  }

  /** At the end or, given the position first, before the item that stands there. */
  addItem(...args: [item: T] | [index: number, item: T]): void {
    if (args.length === 1) this.push(args[0]);
    else this.addItemAt(args[1], args[0]);
  }

  addItemAt(item: T, index: number): void {
    this.m_array.splice(index, 0, item);
    this.onItemsChanged(CollectionChange.ADD, [item], []);
  }

  setItemAt(item: T, index: number): void {
    if (!(index in this.m_array) || this.m_array[index] === item) return;
    const [old] = this.m_array.splice(index, 1, item);
    this.onItemsChanged(CollectionChange.REPLACE, [item], [old]);
  }

  removeItem(item: T): void {
    this.removeItemAt(this.m_array.indexOf(item));
  }

  removeItemAt(index: number): void {
    if (!(index in this.m_array)) return;
    this.onItemsChanged(CollectionChange.REMOVE, [], this.m_array.splice(index, 1));
  }

  removeAllItems(): void {
    this.onItemsChanged(CollectionChange.REMOVE_ALL, [], this.m_array.splice(0));
  }
}
