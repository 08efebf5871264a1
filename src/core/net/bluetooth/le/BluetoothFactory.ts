import { Classes } from '#core/system/Classes';
import type { BluetoothRadio } from '#platform/bluetooth';
import { BluetoothLEAndroid } from './BluetoothLEAndroid';
import type { IBluetooth } from './IBluetooth';

export class BluetoothFactory {
  static {
    Classes.createClass(BluetoothFactory, 'core.net.bluetooth.le.BluetoothFactory');
  }

  /** The phone's own radio, unless another is given. */
  static createInstance({ radio }: { radio?: BluetoothRadio } = {}): IBluetooth {
    return new BluetoothLEAndroid(radio);
  }
}
