import type { TaggedLogger } from '#core/debug/Log';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import { after } from '#platform/clock';

/** Until an event that found no room on the phone is written again, in milliseconds. */
const RETRY_TIMEOUT = 60_000;

/** Writes an event into its log, a line of JSON. */
export function saveEvent(storage: ILogStorage, describe: () => object, log: TaggedLogger): void {
  try {
    saveLine(storage, `${JSON.stringify(describe())}\r\n`);
  } catch (error) {
    log.error(`Cannot save event into the log: ${error}`);
  }
}

function saveLine(storage: ILogStorage, line: string): void {
  storage.saveString(line).fail(() => after(RETRY_TIMEOUT, () => saveLine(storage, line)));
}
