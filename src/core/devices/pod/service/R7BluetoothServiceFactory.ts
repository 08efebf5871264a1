import { Classes } from '#core/system/Classes';
import type { INativeService } from './INativeService';
import type { IR7BluetoothService } from './IR7BluetoothService';
import { R7BluetoothService } from './R7BluetoothService';

export class R7BluetoothServiceFactory {
  static {
    Classes.createClass(R7BluetoothServiceFactory, 'core.devices.pod.service.R7BluetoothServiceFactory');
  }

  static createInstance(service: INativeService): IR7BluetoothService {
    return new R7BluetoothService(service);
  }
}
