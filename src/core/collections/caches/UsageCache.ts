import { Classes } from '#core/system/Classes';
import type { Key } from '#core/system/IHashTable';
import { BaseCache } from './BaseCache';

/** A cache that gives up what was not used for longest. */
export class UsageCache<T extends object> extends BaseCache<T> {
  static {
    Classes.createClass(UsageCache, 'core.collections.caches.UsageCache');
  }

  /** When the item of each key was used last, as a rising number. */
  private readonly m_usage = new Map<string, number>();
  private m_counter = 0;

  override removeItem(key: Key): void {
    this.m_usage.delete(String(key));
    super.removeItem(key);
  }

  protected override doGetItem(key: Key, item?: T): void {
    if (item) this.m_usage.set(String(key), ++this.m_counter);
  }

  protected override doAddItem(key: Key, item: T): void {
    this.doGetItem(key, item);
  }

  protected override doCleanup(count: number): void {
    const leaving = [...this.m_usage].sort(([, a], [, b]) => a - b).slice(0, count);
    for (const [key] of leaving) this.m_usage.delete(key);
    this.m_hashTableCollection.filterItems((_, key) => this.m_usage.has(key));
  }
}
