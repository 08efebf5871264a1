import type { CallDesc } from '#core/helpers/CallDesc';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { after, cancel, type Timer } from '#platform/clock';
import type { ItemCall, ItemsWatcher } from './IWatchableCollectionView';

const DELAY = 10;

const isObject = (item: unknown): item is object => Object(item) === item;

/** A function that watches the items of one list; it gets the calls of a moment in one batch. */
export class WatchFuncDesc {
  /** The operations of the items that it watches. */
  readonly names = new Set<string>();
  private m_calls: CallDesc[] = [];
  private m_timer?: Timer;

  constructor(private readonly m_func: ItemsWatcher<never>) {}

  watch(item: unknown, names: Iterable<string> = this.names): void {
    if (isObject(item)) for (const name of names) WatchHelper.addWatch(name as never, item, this.summator);
  }

  unwatch(item: unknown, names: Iterable<string> = this.names): void {
    if (isObject(item)) for (const name of names) WatchHelper.removeWatch(name as never, item, this.summator);
  }

  /** Drops the calls that are still to be told. */
  cancel(): void {
    cancel(this.m_timer);
  }

  private readonly summator = (call: CallDesc): void => {
    this.m_calls.push(call);
    this.m_timer ??= after(DELAY, () => {
      const calls = this.m_calls;
      this.m_calls = [];
      this.m_timer = undefined;
      this.m_func(calls as ItemCall<never>[]);
    });
  };
}
