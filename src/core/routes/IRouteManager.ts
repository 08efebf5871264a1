import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUser } from '#core/user/IUser';
import type { IRoute } from './IRoute';

export interface IRouteManager {
  getRoutes(): IHashTableCollection<IRoute>;
  setParams(params: { user?: IUser; trackerManager?: ITrackerManager }): void;
  getTrackerManager(): ITrackerManager;
  /** Whether the routes made from now on mark stops and parkings. */
  getIsStopAndParkingEnabled(): boolean;
  setIsStopAndParkingEnabled(enabled: boolean): void;
  checkCreated(): Outcome<[]>;
  checkLoaded(): Outcome<[]>;
  /** Ends the manager's work when another user's takes its place. */
  release(): void;
}
