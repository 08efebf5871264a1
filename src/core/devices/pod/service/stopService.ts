import { Deferred, type Outcome } from '#core/base/Deferred';
import type { IR7BluetoothService } from './IR7BluetoothService';

/** Ends the background service, which then does not come back with the phone. Whatever fails, the rest is done. */
export function stopService(service: IR7BluetoothService): Outcome<[], never> {
  const stopped = new Deferred<[], never>();
  const forget = () => service.service_deRegisterForBootStart().always(() => stopped.resolve());
  service.r7c_stop().always(() => service.service_stop().always(forget));
  return stopped.promise();
}
