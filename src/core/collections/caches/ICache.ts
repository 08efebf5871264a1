import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { Key } from '#core/system/IHashTable';

/** Items by key, of which some go when there are too many. */
export interface ICache<T> {
  getItem(key: Key): T | undefined;
  addItem(key: Key, item: T): void;
  removeItem(key: Key): void;
  getMaxSize(): number;
  setMaxSize(maxSize: number): void;
  getCleanupSize(): number;
  setCleanupSize(cleanupSize: number): void;
  getHashTableCollection(): IHashTableCollection<T>;
}
