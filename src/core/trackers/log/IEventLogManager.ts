import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITracker } from '#core/trackers/ITracker';
import type { IUser } from '#core/user/IUser';
import type { IEventLog } from './IEventLog';

/** The events of each tracker as last loaded, by IMEI. */
export interface IEventLogManager extends IManager<IHashTableCollection<IEventLog[]>> {
  setParams(params: { user?: IUser }): void;
  /** Loads the events between two times in seconds since 1970, the newest first. */
  load(tracker: ITracker, startDate: number, endDate: number): Outcome<[IEventLog[]], RequestFailure>;
}
