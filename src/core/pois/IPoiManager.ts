import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IUser } from '#core/user/IUser';
import type { IPoi } from './IPoi';
import type { IPoiEditor } from './IPoiEditor';
import type { PoiOptions } from './Poi';

declare module '#core/application/IApplication' {
  interface IApplication {
    /** Only where the deployment offers places. */
    getPoiManager?(): IPoiManager;
  }
}

/** The places of one user, by their ids. */
export interface IPoiManager extends IManager<IHashTableCollection<IPoi>> {
  /** Whose places they are. Unless `autoLoad` is off, they are loaded as soon as his account is there. */
  setParams(params: { user: IUser; autoLoad?: boolean }): void;
  getAutoLoad(): boolean;
  setAutoLoad(autoLoad: boolean): void;
  /** Whether the user's tariff holds places. */
  getIsOffered(): boolean;
  /** Resolved once the user is known. */
  checkCreated(): Outcome<[]>;
  /** Resolved once the places are there, or it is clear that the tariff holds none. */
  checkLoaded(): Outcome<[]>;
  /** Makes a place, which is kept once it is added. */
  createPoi(options?: PoiOptions): IPoi;
  /** Saves a place as it is, or as its editor has it. */
  addPoi(poi: IPoi | IPoiEditor): Outcome<[IPoi], unknown[]>;
  deletePoi(poi: IPoi): Outcome<[], RequestFailure>;
  load(): Outcome<[], RequestFailure>;
}
