/*
 * Takes a snapshot of the R7 link from three of the application's own objects: the connector, the
 * log storage and the Bluetooth object. The second function hooks a listener to the getters behind
 * that snapshot, or unhooks it, depending on the function passed as `change`. Nothing is kept
 * between calls, so a listener has to read the link again to see what changed.
 */
import { R7C_States } from '#core/devices/pod/R7C_States';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import type { LinkState } from './explainLink';

/** How the link stands that the application keeps itself. */
export function readOwnLink(): LinkState {
  const { app } = appDomain;
  const [connector, storage] = [app.getR7Connector(), app.getR7LogStorage()];
  // Read once, so that `state` and `isOutOfReach` cannot disagree within one snapshot.
  const state = connector.getState();
  return {
    isBluetoothOn: app.getR7Bluetooth().getIsEnabled(),
    isOutOfReach: state === R7C_States.CONNECTING_IDLE,
    state,
    status: connector.getStatus(),
    isDownloading: connector.getIsDownloadingLog(),
    downloadError: connector.getLastDownloadLogError(),
    storageState: storage.getState(),
    sendError: storage.getLastSendError(),
    deviceName: connector.getSelectedDevice()?.name ?? null,
    lastDownloadTime: connector.getLastDownloadLogTime(),
    lastSendTime: storage.getLastSendTime(),
    totalSize: storage.getTotalSize(),
  };
}

/** Adds or removes somebody who hears of each change of it. */
export function watchOwnLink(change: typeof WatchHelper.addWatch, onChange: () => void): void {
  const { app } = appDomain;
  change('getIsEnabled', app.getR7Bluetooth(), onChange);
  for (const name of ['getState', 'getTotalSize', 'getLastSendTime', 'getLastSendError'] as const)
    change(name, app.getR7LogStorage(), onChange);
  // The storage has a `getState` too, hence a list of names for each object.
  for (const name of [
    'getSelectedDevice',
    'getState',
    'getStatus',
    'getIsDownloadingLog',
    'getLastDownloadLogTime',
    'getLastDownloadLogError',
  ] as const)
    change(name, app.getR7Connector(), onChange);
}
