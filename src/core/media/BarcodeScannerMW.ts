import { Deferred, type Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { scanBarcode } from '#platform/camera';
import type { BarcodeResult, IBarcodeScanner } from './IBarcodeScanner';

/** Never fails: without a code its text is "empty". */
export class BarcodeScannerMW implements IBarcodeScanner {
  static {
    Classes.createClass(BarcodeScannerMW, 'core.media.BarcodeScannerMW');
  }

  scan(): Outcome<[BarcodeResult], [failure: unknown]> {
    const result = new Deferred<[BarcodeResult], [failure: unknown]>();
    scanBarcode().then(
      ({ text }) => void result.resolve({ text }),
      () => void result.resolve({ text: 'empty' }),
    );
    return result.promise();
  }
}
