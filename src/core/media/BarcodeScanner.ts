import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Classes } from '#core/system/Classes';
import { scanBarcode } from '#platform/camera';
import { CANCELLED } from '#platform/chooseFile';
import type { BarcodeResult, IBarcodeScanner } from './IBarcodeScanner';

/** Tells the kind of a code too, and "cancelled" when its user turns away. */
export class BarcodeScanner implements IBarcodeScanner {
  static {
    Classes.createClass(BarcodeScanner, 'core.media.BarcodeScanner');
  }

  scan(): Outcome<[BarcodeResult], [failure: unknown]> {
    const tellFailure = (error: Error) => Promise.reject(error.message === CANCELLED ? CANCELLED : error);
    return fromPromise(scanBarcode().catch(tellFailure));
  }
}
