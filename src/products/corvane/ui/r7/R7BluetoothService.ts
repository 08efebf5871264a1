import { Classes } from '#core/system/Classes';
import { Pod } from './Pod';

/** The owner's page for the link that the phone's background service keeps. */
export class R7BluetoothService extends Pod {
  static {
    Classes.createClass(R7BluetoothService, 'products.corvane.ui.R7BluetoothService');
  }
}

export type IR7BluetoothService = R7BluetoothService;
