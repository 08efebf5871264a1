import type { TaggedLogger } from '#core/debug/Log';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';

/** Writes an event into its log, a line of JSON. */
export function saveEvent(storage: ILogStorage, describe: () => object, log: TaggedLogger): void {
  try {
    storage.saveString(`${JSON.stringify(describe())}\r\n`);
  } catch (error) {
    log.error(`Cannot save event into the log: ${error}`);
  }
}
