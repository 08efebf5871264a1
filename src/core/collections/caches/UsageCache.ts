import { Classes } from '#core/system/Classes';
import type { Key } from '#core/system/IHashTable';
import { BaseCache } from './BaseCache';

/** A cache that gives up what was not used for longest. */
export class UsageCache<T extends object> extends BaseCache<T> {
  static {
    Classes.createClass(UsageCache, 'core.collections.caches.UsageCache');
  }

  /** When each item was used last, as a rising number. */
  private readonly m_usage = new WeakMap<T, number>();
  private m_counter = 0;

  protected override doGetItem(_key: Key, item?: T): void {
    if (item) this.m_usage.set(item, ++this.m_counter);
  }

  protected override doAddItem(key: Key, item: T): void {
    this.doGetItem(key, item);
  }

  protected override doCleanup(count: number): void {
    const usage = (item: T) => this.m_usage.get(item) ?? 0;
    const leaving = this.m_hashTableCollection
      .toArray()
      .filter(usage)
      .sort((a, b) => usage(a) - usage(b))
      .slice(0, count);
    const keys = new Set(leaving.map((item) => String(this.m_funcGetKey(item))));
    this.m_hashTableCollection.filterItems((_, key) => !keys.has(key));
  }
}
