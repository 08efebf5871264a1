import { resolved } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import type { IR7BluetoothService, ServiceOutcome } from './IR7BluetoothService';

/** Lets the service work with the selected vehicle's R7, unless it does so already. */
export function selectTracker(service: IR7BluetoothService): ServiceOutcome {
  const tracker = appDomain.app.getTracker();
  if (!tracker || service.get_r7c_selectedDevice()?.imei === tracker.getImei()) return resolved();
  return service.r7c_setSelectedDevice({ imei: tracker.getImei(), authKey: tracker.getAuthKey() ?? '' });
}
