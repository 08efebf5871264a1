import { LogStorage, postLog } from '#core/devices/pod/LogStorage';
import { getAutoUploadKey, readChoice } from '#core/devices/pod/logChoices';
import { urls } from '#core/net/urls';

/** The panel for their logs on the screens of all detectors, where the user can keep these back. */
const PANEL_ID = 'accEventsLogStorageControl';

/** The log of a detector: files of events in a directory of their own, which go to the service. */
export function createEventLog(path: string): LogStorage {
  const log = new LogStorage({ path, sendOverHttpFunc: (text) => postLog(urls.ACC_EVENTS_URL, text) });
  log.setAutoSend(readChoice(getAutoUploadKey(PANEL_ID)) ?? true);
  return log;
}
