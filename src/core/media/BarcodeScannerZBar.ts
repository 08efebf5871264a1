import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Classes } from '#core/system/Classes';
import { scanBarcode } from '#platform/camera';
import type { BarcodeResult, IBarcodeScanner } from './IBarcodeScanner';

/** Tells the text of a code alone. */
export class BarcodeScannerZBar implements IBarcodeScanner {
  static {
    Classes.createClass(BarcodeScannerZBar, 'core.media.BarcodeScannerZBar');
  }

  scan(): Outcome<[BarcodeResult], [failure: unknown]> {
    return fromPromise(scanBarcode().then(({ text }) => ({ text })));
  }
}
