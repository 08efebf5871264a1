import { CommandManager } from '#core/devices/pod/CommandManager';
import { LogStorage } from '#core/devices/pod/LogStorage';
import { R7Connector } from '#core/devices/pod/R7Connector';
import { forgetForeignTracker } from '#core/devices/pod/service/forgetForeignTracker';
import type { IR7BluetoothService } from '#core/devices/pod/service/IR7BluetoothService';
import { R7BluetoothServiceEmulator } from '#core/devices/pod/service/R7BluetoothServiceEmulator';
import { R7BluetoothServiceFactory } from '#core/devices/pod/service/R7BluetoothServiceFactory';
import { BluetoothEmulator } from '#core/net/bluetooth/le/BluetoothEmulator';
import { BluetoothFactory } from '#core/net/bluetooth/le/BluetoothFactory';
import { appDomain } from '#core/system/appDomain';
import { TrackerBlockTypeCodeName } from '#core/trackers/TrackerBlockTypeCodeName';
import { addFeature } from '#products/corvane/features/addFeature';

/** What a phone with the user's trackers in reach would offer, for who tries the application without them. */

/** Bluetooth that finds the R7s of the account. */
export const createRadio = (): BluetoothEmulator =>
  new BluetoothEmulator(() =>
    appDomain.app
      .getTrackerManager()
      .getTrackers()
      .toArray()
      .filter((tracker) => TrackerBlockTypeCodeName.isTrackerR7(tracker))
      .map((tracker) => ({
        imei: tracker.getImei(),
        authKey: tracker.getAuthKey() ?? '',
        isActivated: tracker.getIsActivated(),
      })),
  );

/** The service that works on without the application, with a link and log files of its own. */
function createBackgroundService(): IR7BluetoothService {
  const bluetooth = BluetoothFactory.createInstance({ radio: createRadio() });
  const logStorage = new LogStorage({ shortPath: 'service' });
  const connector = new R7Connector(bluetooth, new CommandManager(bluetooth), logStorage);
  const emulator = new R7BluetoothServiceEmulator(connector, logStorage);
  const service = R7BluetoothServiceFactory.createInstance(emulator);
  forgetForeignTracker(service);
  return service;
}

/** The pages of that service, which no browser has. */
export function addBackgroundService(isShown: () => boolean): void {
  addFeature({
    pages: {
      r7BluetoothServicePage: 'R7BluetoothService',
      r7TrackerActivationPage: 'R7TrackerActivation',
      r7BluetoothServiceDebugPage: 'R7BluetoothServiceDebug',
    },
    menuRows: [
      {
        pageId: 'r7BluetoothServicePage',
        textId: 'R7_BACKGROUND',
        icon: 'icon-bluetooth-connected',
        isShown,
      },
      { pageId: 'r7BluetoothServiceDebugPage', textId: 'R7_SERVICE_LOG', icon: 'icon-cloud-upload', isShown },
    ],
    lastingManagers: { getR7BluetoothService: createBackgroundService },
  });
}
