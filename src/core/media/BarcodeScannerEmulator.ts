import { type Outcome, resolved } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { Classes } from '#core/system/Classes';
import type { BarcodeResult, IBarcodeScanner } from './IBarcodeScanner';

/** A scanner that always reads the same code. */
export class BarcodeScannerEmulator implements IBarcodeScanner {
  static {
    Classes.createClass(BarcodeScannerEmulator, 'core.media.BarcodeScannerEmulator');
  }

  static readonly BAR_CODE_TYPES: readonly string[] = [
    ...['QR_CODE', 'DATA_MATRIX', 'UPC_E', 'UPC_A', 'EAN_8', 'EAN_13', 'CODE_128'],
    ...['CODE_39', 'CODE_93', 'CODABAR', 'ITF', 'RSS14', 'PDF417', 'RSS_EXPANDED'],
  ];

  static {
    Consts.copyTo(BarcodeScannerEmulator);
  }

  scan(): Outcome<[BarcodeResult], [failure: unknown]> {
    return resolved({ text: '1234567890', format: BarcodeScannerEmulator.BAR_CODE_TYPES[0] });
  }
}
