/*
 * Turns the getters of the background service into one `LinkState`, and lists the names of those
 * getters for whoever wants to watch them. The two belong together: a field read from a getter
 * that the list lacks would change without a listener hearing of it.
 */
import type { IR7BluetoothService } from '#core/devices/pod/service/IR7BluetoothService';
import { appDomain } from '#core/system/appDomain';
import type { LinkState } from '#core/ui/devices/pod/explainLink';

/** How the link stands that the background service keeps. */
export function readServiceLink(service: IR7BluetoothService): LinkState {
  const device = service.get_r7c_selectedDevice();
  // The name is given only for the current vehicle's device; another vehicle's leaves `deviceName`
  // null.
  const isOwn = device?.imei === appDomain.app.getTracker()?.getImei();
  return {
    isBluetoothOn: service.get_b_isEnabled(),
    isOutOfReach: false,
    status: service.get_r7c_status(),
    downloadError: service.get_r7c_lastDownloadLogError(),
    storageState: service.get_ls_lsState(),
    sendError: service.get_ls_lastSendError(),
    deviceName: (isOwn && device?.name) || null,
    lastDownloadTime: service.get_r7c_lastDownloadLogTime(),
    lastSendTime: service.get_ls_lastSendTime(),
    totalSize: service.get_ls_totalSize(),
  };
}

/** What changes it. */
export const SERVICE_LINK_GETTERS = [
  'get_b_isEnabled',
  'get_ls_lsState',
  'get_ls_totalSize',
  'get_ls_lastSendTime',
  'get_ls_lastSendError',
  'get_r7c_selectedDevice',
  'get_r7c_status',
  'get_r7c_lastDownloadLogTime',
  'get_r7c_lastDownloadLogError',
] as const;
