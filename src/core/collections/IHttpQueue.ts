import type { Outcome } from '#core/base/Deferred';
import type { IWatchableCollection } from './IWatchableCollection';

/** Records that wait to be sent and outlast the application's run. */
export interface IHttpQueue<T = unknown> extends IWatchableCollection<T> {
  push(item: T): void;
  beginChange(): void;
  endChange(): void;
  removeAllItems(): void;
  /** Puts what an earlier run left before what is there, once. Nothing is stored until that has ended. */
  load(): Outcome<[], [failure: { code: number | string }]>;
  /** Sends all that is there now, batch by batch. */
  send(): Outcome<[], [failure: { code: number }]>;
}
