import { Log } from '#core/debug/Log';
import { callLater } from './callLater';
import { tellUser } from './tellUser';

const tell = (): void => void tellUser('ERROR_MESSAGE', 'ERROR');

/** Tells whoever has asked for something that it is broken, once for all its parts. */
export const tellBroken = (): void => callLater(tell, tell);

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
