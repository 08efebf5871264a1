import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IRateManager } from '#core/rates/IRateManager';
import type { ICurrentRouteManager } from '#core/routes/ICurrentRouteManager';
import type { IUser } from '#core/user/IUser';
import type { ITracker } from './ITracker';

/** What a tracker needs to be activated on the account. */
export interface TrackerActivation {
  sessionId: string;
  imei: string;
  trackerProfileId: string;
  rateid: string;
}

/** The trackers of the signed-in user. */
export interface ITrackerManager extends IManager<IHashTableCollection<ITracker>> {
  /** By their IMEIs. */
  getTrackers(): IHashTableCollection<ITracker>;
  getRateManager(): IRateManager;
  getTrackerByProfileId(profileId: string | number): ITracker | undefined;

  // The server adds a tracker; the next account load brings it.
  addTracker(
    tracker: ITracker,
    extraFields?: Record<string, string | number>,
  ): Outcome<unknown[], RequestFailure>;
  /** For an operator, who adds it to a customer's account without a session; his key is not sent. */
  addTrackerByKey(
    tracker: ITracker,
    operatorKey: string,
    rateId: string,
    userId: string,
  ): Outcome<unknown[], RequestFailure>;
  addTrackerWithSim(imei: string): Outcome<unknown[], RequestFailure>;
  activateTracker(params: TrackerActivation): Outcome<unknown[], RequestFailure>;
  assignTrackerWithSim(params: { sessionid: string; imei: string }): Outcome<unknown[], RequestFailure>;

  setParams(params: { user?: IUser; currentRouteManager?: ICurrentRouteManager }): void;
  checkCreated(): Outcome<[]>;
  checkLoaded(): Outcome<[]>;
  /** Ends the manager's work when another user's takes its place. */
  release(): void;
}
