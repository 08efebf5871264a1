import type { Outcome } from '#core/base/Deferred';
import type { ActivationStatus } from './ActivationStatus';

/** Asks the server again and again whether a tracker is activated. */
export interface IActivationTask {
  getImei(): string;
  setImei(imei: string): void;
  getStatus(): ActivationStatus;
  /** The status in the server's words. */
  getStatusName(): string | undefined;
  /** Tells each new status as progress; resolved when the tracker is installed. */
  startCheck(): Outcome<[ActivationStatus], [ActivationStatus]>;
  stopCheck(): void;
}
