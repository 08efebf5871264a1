import { Classes } from '#core/system/Classes';
import { Pod } from './Pod';

/** An engineer's page for the link, and the log, that the phone's background service keeps. */
export class R7BluetoothServiceDebug extends Pod {
  static {
    Classes.createClass(R7BluetoothServiceDebug, 'products.corvane.ui.R7BluetoothServiceDebug');
  }
}
