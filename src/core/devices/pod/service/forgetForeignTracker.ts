import { ApplicationEvent } from '#core/application/IApplication';
import { appDomain } from '#core/system/appDomain';
import type { IR7BluetoothService } from './IR7BluetoothService';

/**
 * The service outlasts a change of user: it forgets what the former one did, and lets go of a tracker that the new
 * account does not have.
 */
export function forgetForeignTracker(service: IR7BluetoothService): void {
  const { app } = appDomain;
  app.on(ApplicationEvent.APP_EXIT, () => service.r7c_eraseLog());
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
