import type { Outcome } from '#core/base/Deferred';

/** Lets the service send the signed-in user notifications on this phone. */
export interface IPushManager {
  /** The id under which the phone can be reached. */
  getRegId(): string | undefined;
  /** Resolved when the service knows the phone, however many attempts that takes. */
  register(): Outcome<[]>;
  unRegister(): Outcome;
}
