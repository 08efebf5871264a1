import { ApplicationEvent } from '#core/application/IApplication';
import { appDomain } from '#core/system/appDomain';
import type { IR7BluetoothService } from './IR7BluetoothService';

/** After a change of user the service, which outlasts it, lets go of a tracker that the new account does not have. */
export function forgetForeignTracker(service: IR7BluetoothService): void {
  const { app } = appDomain;
  app.on(ApplicationEvent.APP_CHANGE_USER, () => {
    const trackers = app.getTrackerManager();
    trackers.checkLoaded().done(() => {
      const device = service.get_r7c_selectedDevice();
      if (!device || trackers.getTrackers().getItem(device.imei)) return;
      service.r7c_stop();
      service.r7c_setSelectedDevice(null);
    });
  });
}
