import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IUser } from '#core/user/IUser';
import type { INotify } from './INotify';

declare module '#core/application/IApplication' {
  interface IApplication {
    /** Only where the deployment offers rules. */
    getNotifyManager?(): INotifyManager;
  }
}

/** The rules of one user, by their ids. They are loaded when somebody asks for them. */
export interface INotifyManager extends IManager<IHashTableCollection<INotify>> {
  setParams(params: { user: IUser }): void;
  /** Resolved once the user is known. */
  checkCreated(): Outcome<[]>;
  /** Resolved once the rules are there. */
  checkLoaded(): Outcome<[]>;
  /** Makes a rule, which is kept once its editor has saved it. */
  createNotify(type: number | null): INotify;
  /** Takes a rule that the server has got, or got changes of. */
  addNotify(notify: INotify): void;
  deleteNotify(notify: INotify): Outcome<[], RequestFailure>;
  load(): Outcome<[], RequestFailure>;
}
