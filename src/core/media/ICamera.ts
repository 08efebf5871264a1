import type { Outcome } from '#core/base/Deferred';

/** Takes photos one at a time. */
export interface ICamera {
  /** Gives the photo's address. Fails with a message when the shot does, and when the user turns away. */
  getPicture(): Outcome<[uri: string], [message: string]>;
}
