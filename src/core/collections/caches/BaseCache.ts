import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import type { Key } from '#core/system/IHashTable';
import type { ICache } from './ICache';

interface CacheOptions {
  /** With more items than this the cache is cleaned up. */
  maxSize?: number;
  /** How many items go then; below 1, the share of `maxSize`. */
  cleanupSize?: number;
}

/** A cache that calls for a cleanup when it is full; what goes is for a derived class to decide. */
export class BaseCache<T extends object> implements ICache<T> {
  static {
    Classes.createClass(BaseCache, 'core.collections.caches.BaseCache');
  }

  protected m_maxSize = 100;
  protected m_cleanupSize = 0.25;
  protected readonly m_hashTableCollection = new HashTableCollection<T>();

  construct(options?: CacheOptions): void {
    Classes.addMembers(this, options);
  }

  getItem(key: Key): T | undefined {
    const item = this.m_hashTableCollection.getItem(key);
    this.doGetItem(key, item);
    return item;
  }

  addItem(key: Key, item: T): void {
    this.m_hashTableCollection.addItem(key, item);
    this.doAddItem(key, item);
    this.checkSize();
  }

  removeItem(key: Key): void {
    this.m_hashTableCollection.removeItem(key);
  }

  getMaxSize(): number {
    return this.m_maxSize;
  }

  setMaxSize(maxSize: number): void {
    this.m_maxSize = maxSize;
    this.checkSize();
  }

  getCleanupSize(): number {
    return this.m_cleanupSize;
  }

  setCleanupSize(cleanupSize: number): void {
    this.m_cleanupSize = cleanupSize;
  }

  getHashTableCollection(): HashTableCollection<T> {
    return this.m_hashTableCollection;
  }

  protected doGetItem(_key: Key, _item?: T): void {}

  protected doAddItem(_key: Key, _item: T): void {}

  protected doCleanup(_count: number): void {}

  private checkSize(): void {
    if (this.m_hashTableCollection.getLength() <= this.m_maxSize) return;
    const size = this.m_cleanupSize;
    this.doCleanup(Math.max(1, size < 1 ? Math.floor(this.m_maxSize * size) : size));
  }
}
