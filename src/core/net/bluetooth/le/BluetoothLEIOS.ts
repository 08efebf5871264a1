import { Classes } from '#core/system/Classes';
import { BaseBluetoothLE } from './BaseBluetoothLE';
import { ConnectionStatuses } from './ConnectionStatuses';

/** These phones tell of each device that they lose, but not when their user switches Bluetooth off. */
export class BluetoothLEIOS extends BaseBluetoothLE {
  static {
    Classes.createClass(BluetoothLEIOS, 'core.net.bluetooth.le.BluetoothLEIOS');
  }

  protected override resetAllConnections(): void {
    for (const item of this.m_items.toArray()) item.setStatus(ConnectionStatuses.DISCONNECTED);
  }
}
