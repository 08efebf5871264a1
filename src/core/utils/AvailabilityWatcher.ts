import { CallbackList } from '#core/base/CallbackList';
import { Classes } from '#core/system/Classes';
import type { AvailabilityCallback, IAvailabilityWatcherPromise } from './IAvailabilityWatcherPromise';

/** A watched flag, for whoever sets it. */
export interface IAvailabilityWatcher extends IAvailabilityWatcherPromise {
  setAvailable(available: boolean): void;
  promise(): IAvailabilityWatcherPromise;
}

/** Tells whether something is available, and of each change of that. */
export class AvailabilityWatcher implements IAvailabilityWatcher {
  static {
    Classes.createClass(AvailabilityWatcher, 'core.utils.AvailabilityWatcher');
  }

  private readonly m_callbacks = new CallbackList<[available: boolean]>();

  constructor(private m_available: boolean) {}

  getAvailable(): boolean {
    return this.m_available;
  }

  setAvailable(available: boolean): void {
    if (available === this.m_available) return;
    this.m_available = available;
    this.m_callbacks.fire(available);
  }

  promise(): IAvailabilityWatcherPromise {
    return this;
  }

  addCallback(callback: AvailabilityCallback): void {
    this.m_callbacks.add(callback);
  }

  removeCallback(callback: AvailabilityCallback): void {
    this.m_callbacks.remove(callback);
  }
}
