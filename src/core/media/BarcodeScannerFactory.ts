import { Classes } from '#core/system/Classes';
import { BarcodeScanner } from './BarcodeScanner';
import type { IBarcodeScanner } from './IBarcodeScanner';

/** Makes the scanner that tells most of a code. */
export class BarcodeScannerFactory {
  static {
    Classes.createClass(BarcodeScannerFactory, 'core.media.BarcodeScannerFactory');
  }

  static createInstance(): IBarcodeScanner {
    return new BarcodeScanner();
  }
}
