import type { IR7BluetoothService, ServiceOutcome } from '#core/devices/pod/service/IR7BluetoothService';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';

/** Starts the background service, and tells the user when that fails. */
export const startService = (service: IR7BluetoothService): ServiceOutcome<[]> =>
  service
    .service_init()
    .fail(() =>
      appDomain.app.getUIManager().alert(Strings.get('CANNOT_START_SERVICE'), Strings.get('ERROR')),
    );
