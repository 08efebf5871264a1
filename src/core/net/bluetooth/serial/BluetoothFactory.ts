import { Classes } from '#core/system/Classes';
import { BluetoothSerial } from './BluetoothSerial';
import type { IBluetooth } from './IBluetooth';

export class BluetoothFactory {
  static {
    Classes.createClass(BluetoothFactory, 'core.net.bluetooth.serial.BluetoothFactory');
  }

  static createInstance(): IBluetooth {
    return new BluetoothSerial();
  }
}
