import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUser } from '#core/user/IUser';
import type { ICommand } from './ICommand';

/** The commands of every tracker: by IMEI, then by the command's id. */
export interface ICommandManager extends IManager<IHashTableCollection<IHashTableCollection<ICommand>>> {
  setParams(params: { user?: IUser; trackerManager?: ITrackerManager }): void;
  /** Without an IMEI, whether the commands of all trackers are loaded. */
  checkLoaded(imei?: string): Outcome<[], RequestFailure>;
  getCommandsEnabled(): boolean;
  /** Loads the commands of all trackers in one request. */
  load(): Outcome<[], RequestFailure>;
  /** Loads the commands of all trackers, one after the other. */
  loadPerTrackerCommands(): void;
  loadByImei(imei: string): Outcome<[], RequestFailure>;
}
