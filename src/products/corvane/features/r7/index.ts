import { CommandManager } from '#core/devices/pod/CommandManager';
import type { ICommandManager } from '#core/devices/pod/ICommandManager';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import type { IR7Connector } from '#core/devices/pod/IR7Connector';
import { LogStorage } from '#core/devices/pod/LogStorage';
import { R7_AUTO_UPLOAD_KEY, readChoice } from '#core/devices/pod/logChoices';
import { R7Connector } from '#core/devices/pod/R7Connector';
import { ServerCommandManager } from '#core/devices/pod/server/ServerCommandManager';
import type { IR7BluetoothService } from '#core/devices/pod/service/IR7BluetoothService';
import { tellOfLink } from '#core/devices/pod/tellOfLink';
import { BluetoothFactory } from '#core/net/bluetooth/le/BluetoothFactory';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';
import { settings } from '#platform/settings';
import { addFeature } from '#products/corvane/features/addFeature';
import { followSelection, isR7 } from './followSelection';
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
  [
    '/src/core/ui/devices/pod/**/*.{ts,css,html}',
    '/src/products/corvane/ui/r7/**/*.{ts,css,html}',
    '!**/*.test.ts',
  ],
  { eager: true },
);

const { app } = appDomain;

const { simulatedTrackers, mainServer } = settings;
const isSimulated = simulatedTrackers !== '' && mainServer.startsWith(simulatedTrackers);
const simulation = isSimulated ? await import('./simulation') : undefined;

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
  },
  menuRows: [
    { pageId: 'podPage', textId: 'BT_SERVICE', icon: 'icon-bluetooth', isShown },
    { pageId: 'podSimpleDebugPage', textId: 'R7_TRACKER_LOG', icon: 'icon-file-download', isShown },
    { pageId: 'podDebugPage', textId: 'R7_ENGINEER', icon: 'icon-tool', isShown },
  ],
  findActivationPageId,
  texts,
  lastingManagers: {
    getR7Bluetooth: () => BluetoothFactory.createInstance({ radio: simulation?.createRadio() }),
    getR7CommandManager: () => new CommandManager(app.getR7Bluetooth()),
    getR7LogStorage: () => new LogStorage({ autoSend: readChoice(R7_AUTO_UPLOAD_KEY) ?? false }),
    getR7Connector: () => {
      const storage = app.getR7LogStorage();
      const connector = new R7Connector(app.getR7Bluetooth(), app.getR7CommandManager(), storage);
      tellOfLink(connector);
      new ServerCommandManager(connector, storage).start();
      return connector;
    },
  },
});

simulation?.addBackgroundService(isShown);

// They are made at once: what an earlier run left in their logs goes to the service by itself, and a page that
// opens knows whether Bluetooth is on.
app.getR7Connector();
app.getR7BluetoothService?.();

followSelection();
