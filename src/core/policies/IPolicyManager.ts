import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITracker } from '#core/trackers/ITracker';
import type { IPolicy } from './IPolicy';

/** The privacy policies of each tracker's contract. */
export interface IPolicyManager {
  /** The tracker's policies by their addresses. */
  getAccessLog(tracker: ITracker): IHashTableCollection<IPolicy>;
  load(tracker: ITracker): Outcome<[], RequestFailure>;
  /** Tells the server whether the user accepts the policies; the tracker itself does not change. */
  policyAcceptedContractUpdate(tracker: ITracker, accepted: boolean): Outcome<unknown[], RequestFailure>;
}
