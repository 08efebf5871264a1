export type AvailabilityCallback = (available: boolean) => void;

/** The reader's view of a watched flag. */
export interface IAvailabilityWatcherPromise {
  getAvailable(): boolean;
  addCallback(callback: AvailabilityCallback): void;
  removeCallback(callback: AvailabilityCallback): void;
}
