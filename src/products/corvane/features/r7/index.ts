import { ApplicationEvent } from '#core/application/IApplication';
import { CommandManager } from '#core/devices/pod/CommandManager';
import type { ICommandManager } from '#core/devices/pod/ICommandManager';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import type { IR7Connector } from '#core/devices/pod/IR7Connector';
import { LogStorage } from '#core/devices/pod/LogStorage';
import { R7Connector } from '#core/devices/pod/R7Connector';
import { R7Device } from '#core/devices/pod/R7Device';
import { ServerCommandManager } from '#core/devices/pod/server/ServerCommandManager';
import { forgetForeignTracker } from '#core/devices/pod/service/forgetForeignTracker';
import type { IR7BluetoothService } from '#core/devices/pod/service/IR7BluetoothService';
import { tellOfLink } from '#core/devices/pod/tellOfLink';
import { BluetoothFactory } from '#core/net/bluetooth/le/BluetoothFactory';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';
import { TrackerBlockTypeCodeName } from '#core/trackers/TrackerBlockTypeCodeName';
import { settings } from '#platform/settings';
import { addFeature } from '#products/corvane/features/addFeature';
import { texts } from './texts';

declare module '#core/application/IApplication' {
  interface IApplication {
    getR7Bluetooth(): IBluetooth;
    getR7CommandManager(): ICommandManager;
    getR7LogStorage(): ILogStorage;
    getR7Connector(): IR7Connector;
    /** Only where there is such a service: no browser has one, but it can be simulated. */
    getR7BluetoothService?(): IR7BluetoothService;
  }
}

import.meta.glob(
  ['/src/core/ui/devices/pod/**/*.{ts,css}', '/src/products/corvane/ui/r7/**/*.{ts,css}', '!**/*.test.ts'],
  { eager: true },
);

const { app } = appDomain;

const { simulatedTrackers, mainServer } = settings;
const isSimulated = simulatedTrackers !== '' && mainServer.startsWith(simulatedTrackers);
const simulation = isSimulated ? await import('./simulation') : undefined;

const isR7 = (tracker: ITracker | null): tracker is ITracker =>
  !!tracker && TrackerBlockTypeCodeName.isTrackerR7(tracker);

/** The rows of the menus are there while an R7 is selected. */
const isShown = (): boolean => isR7(app.getTracker());

/** A tracker has one link at a time: where the background service works, it also activates. */
function findActivationPageId(tracker: ITracker): string | undefined {
  if (!isR7(tracker) || !app.getR7Bluetooth().getIsSupported()) return undefined;
  const isInBackground = app.getR7BluetoothService?.().get_service_isRunning();
  return isInBackground ? 'r7TrackerActivationPage' : 'podActivationPage';
}

/** A tracker of the service's own, which the phone reaches over Bluetooth. */
addFeature({
  pages: {
    podPage: 'Pod',
    podActivationPage: 'PodActivation',
    podSimpleDebugPage: 'PodSimpleDebug',
    podDebugPage: 'PodDebug',
    ...(simulation && {
      r7BluetoothServicePage: 'R7BluetoothService',
      r7TrackerActivationPage: 'R7TrackerActivation',
      r7BluetoothServiceDebugPage: 'R7BluetoothServiceDebug',
    }),
  },
  menuRows: [
    { pageId: 'podPage', textId: 'BT_SERVICE', icon: 'icon-bluetooth', isShown },
    ...(simulation
      ? [
          {
            pageId: 'r7BluetoothServicePage',
            textId: 'R7_BACKGROUND',
            icon: 'icon-bluetooth-connected',
            isShown,
          },
          {
            pageId: 'r7BluetoothServiceDebugPage',
            textId: 'R7_SERVICE_LOG',
            icon: 'icon-cloud-upload',
            isShown,
          },
        ]
      : []),
    { pageId: 'podSimpleDebugPage', textId: 'R7_TRACKER_LOG', icon: 'icon-file-download', isShown },
    { pageId: 'podDebugPage', textId: 'R7_ENGINEER', icon: 'icon-tool', isShown },
  ],
  findActivationPageId,
  skins: import.meta.glob<string>(
    ['/src/core/ui/devices/pod/**/*.html', '/src/products/corvane/ui/r7/**/*.html'],
    { query: '?raw', import: 'default', eager: true },
  ),
  texts,
  lastingManagers: {
    getR7Bluetooth: () => BluetoothFactory.createInstance({ radio: simulation?.createRadio() }),
    getR7CommandManager: () => new CommandManager(app.getR7Bluetooth()),
    getR7LogStorage: () => new LogStorage(),
    getR7Connector: () => {
      const storage = app.getR7LogStorage();
      const connector = new R7Connector(app.getR7Bluetooth(), app.getR7CommandManager(), storage);
      tellOfLink(connector);
      new ServerCommandManager(connector, storage).start();
      return connector;
    },
    ...(simulation && {
      getR7BluetoothService: () => {
        const service = simulation.createBackgroundService();
        forgetForeignTracker(service);
        return service;
      },
    }),
  },
});

// They are made at once: what an earlier run left in their logs goes to the service by itself, and a page that
// opens knows whether Bluetooth is on.
app.getR7Connector();
app.getR7BluetoothService?.();

/** Of the R7 that was selected last. */
let lastImei = '';

/** The connector works with the R7 of the selected vehicle. */
function selectDevice(): void {
  const tracker = app.getTracker();
  if (isR7(tracker)) lastImei = tracker.getImei();
  if (!lastImei) return;
  const connector = app.getR7Connector();
  connector.setSelectedDevice(isR7(tracker) ? findDevice(tracker, connector.getSelectedDevice()) : null);
}

/** The same tracker keeps its record, and so its link, when the account is loaded again. */
function findDevice(tracker: ITracker, selected: R7Device | null): R7Device {
  if (selected?.imei === tracker.getImei()) {
    selected.authKey = tracker.getAuthKey() || null;
    return selected;
  }
  const device = new R7Device();
  device.updateFromTracker(tracker);
  return device;
}

/** Who does not have the tracker that somebody has switched the link on for did not ask for a link. */
function forgetForeignLink(): void {
  const imei = lastImei;
  if (!imei) return;
  const trackers = app.getTrackerManager();
  trackers.checkLoaded().done(() => {
    if (trackers.getTrackers().getItem(imei)) return;
    const connector = app.getR7Connector();
    // The report tells of the tracker, and of whatever its owner did.
    connector.service_stop().always(() => connector.eraseLog());
  });
}

app.on(ApplicationEvent.APP_CHANGE_USER, forgetForeignLink);
app.on(ApplicationEvent.TRACKER_CHANGED, selectDevice);
selectDevice();
