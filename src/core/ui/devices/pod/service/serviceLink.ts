/*
 * Reads the state of the background service's link into one `LinkState`, and hooks a listener to
 * the getters it comes from, or unhooks it. A getter newly used by the reader must join the
 * watched names too, or its changes go unheard.
 */
import type { IR7BluetoothService } from '#core/devices/pod/service/IR7BluetoothService';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import type { LinkState } from '#core/ui/devices/pod/explainLink';

/** How the link stands that the background service keeps. */
export function readServiceLink(service: IR7BluetoothService): LinkState {
  const device = service.get_r7c_selectedDevice();
  // With neither device nor tracker both sides are undefined and thus equal, but the name is then
  // missing too, and `deviceName` still becomes null.
  const isOwn = device?.imei === appDomain.app.getTracker()?.getImei();
  // `isOutOfReach` is fixed here, while `readOwnLink` derives it from the connector's state.
  return {
    isBluetoothOn: service.get_b_isEnabled(),
    isOutOfReach: false,
    state: service.get_r7c_state(),
    status: service.get_r7c_status(),
    isDownloading: service.get_r7c_isDownloadingLog(),
    downloadError: service.get_r7c_lastDownloadLogError(),
    storageState: service.get_ls_lsState(),
    sendError: service.get_ls_lastSendError(),
    deviceName: (isOwn && device?.name) || null,
    lastDownloadTime: service.get_r7c_lastDownloadLogTime(),
    lastSendTime: service.get_ls_lastSendTime(),
    totalSize: service.get_ls_totalSize(),
  };
}

/** Adds or removes somebody who hears of each change of it. */
export function watchServiceLink(
  service: IR7BluetoothService,
  change: typeof WatchHelper.addWatch,
  onChange: () => void,
): void {
  for (const name of [
    'get_b_isEnabled',
    'get_ls_lsState',
    'get_ls_totalSize',
    'get_ls_lastSendTime',
    'get_ls_lastSendError',
    'get_r7c_selectedDevice',
    'get_r7c_state',
    'get_r7c_status',
    'get_r7c_isDownloadingLog',
    'get_r7c_lastDownloadLogTime',
    'get_r7c_lastDownloadLogError',
  ] as const)
    change(name, service, onChange);
}
