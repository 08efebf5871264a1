import { BluetoothEmulator } from '#core/net/bluetooth/le/BluetoothEmulator';
import { BluetoothLEAndroid } from '#core/net/bluetooth/le/BluetoothLEAndroid';
import { CommandManager } from './CommandManager';
import { R7Device } from './R7Device';

const TRACKER = { imei: '350000000031315', authKey: '2b7e151628aed2a6abf7158809cf4f3c' };

/** For tests: a phone with a tracker in reach, and what talks to it. */
export function createLink({ imei, authKey } = TRACKER) {
  const radio = new BluetoothEmulator(() => [{ imei, authKey }]);
  const bluetooth = new BluetoothLEAndroid(radio);
  const manager = new CommandManager(bluetooth);
  const device = new R7Device();
  device.updateFromTracker({ getImei: () => imei, getAuthKey: () => authKey });
  return { radio, bluetooth, manager, device, getTracker: () => radio.getTracker(imei) };
}
