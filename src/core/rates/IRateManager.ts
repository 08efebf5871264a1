import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IHashTable } from '#core/system/IHashTable';
import type { ITracker } from '#core/trackers/ITracker';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUser } from '#core/user/IUser';
import type { IRate } from './IRate';
import type { IRateDescriptor } from './IRateDescriptor';
import type { IService } from './IService';
import type { IServiceDescriptor } from './IServiceDescriptor';

/** Whose tariff it is: the customer's own or that of one of his trackers. An absent owner has none. */
export type RateOwner = IUser | ITracker | null | undefined;

/** The tariffs of the customer and his trackers, which switch features on. Fires the events of `RateEvent`. */
export interface IRateManager extends Observable {
  getRates(owner: RateOwner): readonly IRate[] | undefined;
  getEnabledRate(owner: RateOwner): IRate | undefined;
  getProcessingRate(owner: RateOwner): IRate | undefined;
  getService(owner: RateOwner, serviceId: string): IService | undefined;
  /** The gate of a feature: the service, if the owner's tariff holds it and it is enabled. */
  getEnabledService(owner: RateOwner, serviceId: string): IService | undefined;
  getEnabledServices(owner: RateOwner): IService[] | undefined;
  /** Asks the server to turn a service of a tracker on or off. */
  setEnabledService(owner: RateOwner, service: IService, enabled: boolean): Outcome<[], RequestFailure | []>;
  /** Asks the server to give a tracker another tariff. */
  switchEnabledRate(owner: RateOwner, rate: IRate): Outcome<[], RequestFailure | []>;

  setParams(params: { user?: IUser; trackerManager?: ITrackerManager }): void;
  /** The full data are out of date; unless `noRepeat`, so is an answer on its way. */
  setInvalidate(noRepeat?: boolean): void;
  /** Loads the catalogue and the full data, as far as they are out of date. */
  loadFull(): Outcome<[], RequestFailure | []>;
  getRateDescriptors(): IHashTable<IRateDescriptor>;
  getServiceDescriptors(): IHashTable<IServiceDescriptor>;
  checkCreated(): Outcome<[]>;
  checkLoaded(): Outcome<[]>;
  checkFullLoaded(): Outcome<[], []>;
  /** Ends the manager's work when another user's takes its place. */
  release(): void;
}
