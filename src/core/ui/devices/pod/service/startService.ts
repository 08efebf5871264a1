import type { IR7BluetoothService, ServiceOutcome } from '#core/devices/pod/service/IR7BluetoothService';
import { tellUser } from '#core/ui/common/tellUser';

/** Starts the background service, and tells the user when that fails. */
export const startService = (service: IR7BluetoothService): ServiceOutcome<[]> =>
  service.service_init().fail(() => tellUser('CANNOT_START_SERVICE', 'ERROR'));
