import { type Outcome, settled } from '#core/base/Deferred';
import type { IR7BluetoothService } from './IR7BluetoothService';

/** Ends the background service, which then does not come back with the phone. Whatever fails, the rest is done. */
export function stopService(service: IR7BluetoothService): Outcome<[], never> {
  return settled(service.r7c_stop())
    .then(() => settled(service.service_stop()))
    .then(() => settled(service.service_deRegisterForBootStart()));
}
