import type { Outcome } from '#core/base/Deferred';
import { Log } from '#core/debug/Log';
import { tellUser } from './tellUser';

let told: Outcome<[], []> | undefined;

/** Tells whoever has asked for something that it is broken, and all its parts with one message. */
export function tellBroken(): void {
  if (told?.state() !== 'pending') told = tellUser('ERROR_MESSAGE', 'ERROR');
}

/** Does what somebody has asked for. If it breaks he is told so, and the log has the reason. */
export function attempt<T>(job: () => T): T | undefined {
  try {
    return job();
  } catch (error) {
    Log.error(error, 'Page');
    tellBroken();
    return undefined;
  }
}
