import type { IHashTable, Key } from './IHashTable';

/** The item of a key. One that is missing is made and added. */
export function getOrAdd<T>(
  table: Pick<IHashTable<T>, 'getItem' | 'addItem'>,
  key: Key,
  make: () => NoInfer<T>,
): T {
  const known = table.getItem(key);
  if (known !== undefined) return known;
  const item = make();
  table.addItem(key, item);
  return item;
}
