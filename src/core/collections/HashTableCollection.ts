import { Classes } from '#core/system/Classes';
import { HashTable, keepListed } from '#core/system/HashTable';
import type { IHashTable, Key } from '#core/system/IHashTable';
import { BaseCollection } from './BaseCollection';
import { CollectionChange } from './CollectionChange';
import type { IHashTableCollection } from './IHashTableCollection';

/** An observable list that is changed by key, in which managers keep their records. */
export class HashTableCollection<T = unknown> extends BaseCollection<T> implements IHashTableCollection<T> {
  static {
    Classes.createClass(HashTableCollection, 'core.collections.HashTableCollection');
  }

  private readonly m_items = new HashTable<T>();
  protected override readonly m_array = this.m_items.toArray();

  getItem(key: Key): T | undefined {
    return this.m_items.getItem(key);
  }

  addItem(key: Key, item: T): void {
    if (this.replaceItem(key, item)) return;
    this.m_items.addItem(key, item);
    this.onItemsChanged(CollectionChange.ADD, [item], []);
  }

  replaceItem(key: Key, item: T): boolean {
    const old = this.m_items.getItem(key);
    const isKnown = this.m_items.replaceItem(key, item);
    if (isKnown && old !== item) this.onItemsChanged(CollectionChange.REPLACE, [item], [old as T]);
    return isKnown;
  }

  removeItem(key: Key): void {
    const item = this.m_items.getItem(key);
    if (this.m_items.removeItem(key)) this.onItemsChanged(CollectionChange.REMOVE, [], [item as T]);
  }

  removeAllItems(): void {
    const left = this.toArray(true);
    this.m_items.removeAllItems();
    this.onItemsChanged(CollectionChange.REMOVE_ALL, [], left);
  }

  filterItems(keep: (item: T, key: string) => boolean): boolean {
    const left: T[] = [];
    const isChanged = this.m_items.filterItems((item, key) => {
      const stays = keep(item, key);
      if (!stays) left.push(item);
      return stays;
    });
    if (isChanged) this.onItemsChanged(CollectionChange.REMOVE, [], left);
    return isChanged;
  }

  leaveItems(keys: readonly Key[], onRemove?: (item: T, key: string) => void): boolean {
    return this.filterItems(keepListed(keys, onRemove));
  }

  isKeyEqualTo(other?: Pick<IHashTable, 'getLength' | 'getItem'> | null): boolean {
    return other === this || this.m_items.isKeyEqualTo(other);
  }
}
