import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITracker } from '#core/trackers/ITracker';
import type { IAccessLog } from './IAccessLog';

/** Who signed in to the account in the last year. */
export interface IAccessLogManager {
  /** What was loaded while the tracker, or none, was selected. */
  getAccessLog(tracker: ITracker | null): IHashTableCollection<IAccessLog>;
  /**
   * Loads one page, from `offset` or else after those that are held; `append` keeps them, `clear` starts from the
   * first.
   */
  load(limit?: number, offset?: number, append?: boolean, clear?: boolean): Outcome<[], RequestFailure>;
}
