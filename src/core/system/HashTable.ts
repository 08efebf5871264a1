import { Classes } from './Classes';
import type { IHashTable, Key } from './IHashTable';

/** A test for `filterItems` that keeps the listed keys; `onRemove` hears of each item that has to go. */
export function keepListed<T>(keys: readonly Key[], onRemove?: (item: T, key: string) => void) {
  const listed = new Set(keys.map(String));
  return (item: T, key: string): boolean => {
    const isListed = listed.has(key);
    if (!isListed) onRemove?.(item, key);
    return isListed;
  };
}

/** Items by key, for where nobody listens to changes. */
export class HashTable<T = unknown> implements IHashTable<T> {
  static {
    Classes.createClass(HashTable, 'core.system.HashTable');
  }

  private readonly m_items = new Map<string, T>();
  private readonly m_array: T[] = [];

  getLength(): number {
    return this.m_array.length;
  }

  getItem(key: Key): T | undefined {
    return this.m_items.get(String(key));
  }

  toArray(): readonly T[] {
    return this.m_array;
  }

  addItem(key: Key, item: T): void {
    if (this.replaceItem(key, item)) return;
    this.m_items.set(String(key), item);
    this.m_array.push(item);
  }

  replaceItem(key: Key, item: T): boolean {
    const position = this.findPosition(key);
    if (position < 0) return false;
    this.m_items.set(String(key), item);
    this.m_array[position] = item;
    return true;
  }

  /** Tells whether there was one. */
  removeItem(key: Key): boolean {
    const position = this.findPosition(key);
    if (position < 0) return false;
    this.m_items.delete(String(key));
    this.m_array.splice(position, 1);
    return true;
  }

  removeAllItems(): void {
    this.m_items.clear();
    this.m_array.length = 0;
  }

  filterItems(keep: (item: T, key: string) => boolean): boolean {
    const leaving = [...this.m_items].filter(([key, item]) => !keep(item, key));
    if (!leaving.length) return false;
    for (const [key] of leaving) this.m_items.delete(key);
    this.m_array.length = 0;
    for (const item of this.m_items.values()) this.m_array.push(item);
    return true;
  }

  leaveItems(keys: readonly Key[], onRemove?: (item: T, key: string) => void): boolean {
    return this.filterItems(keepListed(keys, onRemove));
  }

  isKeyEqualTo(other?: Pick<IHashTable, 'getLength' | 'getItem'> | null): boolean {
    if (other === this) return true;
    if (!other || other.getLength() !== this.getLength()) return false;
    return [...this.m_items.keys()].every((key) => other.getItem(key));
  }

  private findPosition(key: Key): number {
    const text = String(key);
    return this.m_items.has(text) ? this.m_array.indexOf(this.m_items.get(text) as T) : -1;
  }
}
