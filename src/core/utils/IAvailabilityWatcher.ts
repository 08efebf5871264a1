import type { IAvailabilityWatcherPromise } from './IAvailabilityWatcherPromise';

/** A watched flag, for whoever sets it. */
export interface IAvailabilityWatcher extends IAvailabilityWatcherPromise {
  setAvailable(available: boolean): void;
  promise(): IAvailabilityWatcherPromise;
}
