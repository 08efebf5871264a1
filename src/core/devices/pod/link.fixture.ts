import { BluetoothEmulator } from '#core/net/bluetooth/le/BluetoothEmulator';
import { BluetoothLEAndroid } from '#core/net/bluetooth/le/BluetoothLEAndroid';
import { CommandManager } from './CommandManager';
import { R7Device } from './R7Device';

const IMEI = '350000000031315';
const KEY = '2b7e151628aed2a6abf7158809cf4f3c';

/** For tests: a phone with a tracker in reach, and what talks to it. */
export function createLink() {
  const radio = new BluetoothEmulator(() => [{ imei: IMEI, authKey: KEY }]);
  const bluetooth = new BluetoothLEAndroid(radio);
  const manager = new CommandManager(bluetooth);
  const device = new R7Device();
  device.updateFromTracker({ getImei: () => IMEI, getAuthKey: () => KEY });
  return { radio, bluetooth, manager, device, getTracker: () => radio.getTracker(IMEI) };
}
