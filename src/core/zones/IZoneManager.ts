import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IUser } from '#core/user/IUser';
import type { ZoneOptions } from './BaseZone';
import type { IZone } from './IZone';

declare module '#core/application/IApplication' {
  interface IApplication {
    /** Only where the deployment offers zones. */
    getZoneManager?(): IZoneManager;
  }
}

/** The zones of one user, by their ids. */
export interface IZoneManager extends IManager<IHashTableCollection<IZone>> {
  /** Whose zones they are. Unless `autoLoad` is off, they are loaded as soon as his account is there. */
  setParams(params: { user: IUser; autoLoad?: boolean }): void;
  getAutoLoad(): boolean;
  setAutoLoad(autoLoad: boolean): void;
  /** Whether the user's tariff holds zones. */
  getIsOffered(): boolean;
  /** Resolved once the user is known. */
  checkCreated(): Outcome<[]>;
  /** Resolved once the zones are there, or it is clear that the tariff holds none. */
  checkLoaded(): Outcome<[]>;
  /** A temporary zone lives on this phone until its editor has saved it. No zone for a shape that can't be drawn. */
  createZone(options: ZoneOptions, temporary?: boolean): IZone | null;
  addZone(zone: IZone): Outcome<[], unknown[]>;
  deleteZone(zone: IZone): Outcome<[], RequestFailure>;
  load(): Outcome<[], RequestFailure>;
}
