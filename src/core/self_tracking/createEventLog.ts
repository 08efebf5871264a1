import { LogStorage } from '#core/devices/pod/LogStorage';
import { hvAjax } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';

/** Where the screens of all detectors keep the user's choice whether their logs go to the service by themselves. */
const AUTO_SEND_KEY = 'LogStorageControl_autoUploadLogaccEventsLogStorageControl';

/** The log of a detector: files of events in a directory of their own, which go to the service. */
export function createEventLog(path: string): LogStorage {
  const send = (text: string) =>
    hvAjax<string>(urls.ACC_EVENTS_URL, {
      type: 'POST',
      data: text,
      dataType: 'text',
      contentType: 'text/plain; charset=UTF-8',
    });
  const log = new LogStorage({ path, sendOverHttpFunc: send });
  log.setAutoSend(appDomain.app.getLocalStorage().getItem(AUTO_SEND_KEY) !== '');
  return log;
}
