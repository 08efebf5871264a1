import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Classes } from '#core/system/Classes';
import { scanBarcode } from '#platform/camera';
import type { BarcodeResult, IBarcodeScanner } from './IBarcodeScanner';

/** Never fails: without a code its text is "empty". */
export class BarcodeScannerMW implements IBarcodeScanner {
  static {
    Classes.createClass(BarcodeScannerMW, 'core.media.BarcodeScannerMW');
  }

  scan(): Outcome<[BarcodeResult], [failure: unknown]> {
    const code = scanBarcode().catch(() => ({ text: 'empty' }));
    return fromPromise(code.then(({ text }) => ({ text })));
  }
}
