import { Classes } from '#core/system/Classes';
import { Task } from '#core/utils/Task';
import type { BluetoothRadio } from '#platform/bluetooth';
import { BaseBluetoothLE } from './BaseBluetoothLE';
import { ConnectionStatuses } from './ConnectionStatuses';

/** Some phones lose a device without a word: this one asks them again and again. */
export class BluetoothLEAndroid extends BaseBluetoothLE {
  static {
    Classes.createClass(BluetoothLEAndroid, 'core.net.bluetooth.le.BluetoothLEAndroid');
  }

  constructor(radio?: BluetoothRadio) {
    super(radio);
    const timeout = BaseBluetoothLE.CHECK_PARAMS_TIMEOUT;
    new Task({ func: () => this.checkIsAllConnectionStatuses(), timeout }).start();
  }

  private checkIsAllConnectionStatuses(): void {
    for (const item of this.m_items.toArray()) {
      const isLost =
        this.getIsConnected(item.macAddressOrUuid) && !this.m_radio.isConnected(item.macAddressOrUuid);
      if (isLost) item.setStatus(ConnectionStatuses.DISCONNECTED);
    }
  }
}
