import { type Outcome, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { IBluetooth, SerialDevice } from './IBluetooth';

const DEVICES: SerialDevice[] = [
  { class: 276, address: '10:BF:48:CB:00:00', name: 'Nexus 7' },
  { class: 7936, address: '00:06:66:4D:00:00', name: 'RN42' },
];

/** Two devices that never send anything, for a run without Bluetooth. */
export class BluetoothEmulator implements IBluetooth {
  static {
    Classes.createClass(BluetoothEmulator, 'core.net.bluetooth.serial.BluetoothEmulator');
  }

  private m_isConnected = false;

  getIsEnabled = (): Outcome<[boolean], never> => resolved(false);
  getIsConnected = (): Outcome<[boolean], never> => resolved(this.m_isConnected);

  connect(): Outcome {
    this.m_isConnected = true;
    return resolved(true);
  }

  connectInsecure(): Outcome {
    return this.connect();
  }

  disconnect(): Outcome {
    this.m_isConnected = false;
    return resolved(false);
  }

  write = (): Outcome => resolved();
  available = (): Outcome => resolved(0);
  read = (): Outcome => resolved(' ');
  readUntil = (): Outcome => resolved(' ');
  subscribe = (): Outcome => resolved();
  unsubscribe = (): Outcome => resolved();
  clear = (): Outcome => resolved();
  list = (): Outcome<[SerialDevice[]]> => resolved(DEVICES);
}
