/** A key of a table; a number stands for its text. */
export type Key = string | number;

/** Items by key, in the order in which their keys were added. */
export interface IHashTable<T = unknown> {
  getLength(): number;
  getItem(key: Key): T | undefined;
  /** The table's own list, which follows later changes. */
  toArray(): readonly T[];

  /** Adds the item at the end or, under a known key, puts it in the place of the old one. */
  addItem(key: Key, item: T): void;
  /** Does nothing but answer false for an unknown key. */
  replaceItem(key: Key, item: T): boolean;
  removeItem(key: Key): void;
  removeAllItems(): void;
  /** Removes the items that are not to be kept, and tells whether there were any. */
  filterItems(keep: (item: T, key: string) => boolean): boolean;
  /** Removes the items whose keys are not listed, and tells whether there were any. */
  leaveItems(keys: readonly Key[], onRemove?: (item: T, key: string) => void): boolean;
  isKeyEqualTo(other?: Pick<IHashTable, 'getLength' | 'getItem'> | null): boolean;
}
