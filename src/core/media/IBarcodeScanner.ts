import type { Outcome } from '#core/base/Deferred';

export interface BarcodeResult {
  text: string;
  /** The name of the symbology, where the scanner tells it. */
  format?: string;
}

/** Reads a bar code or the like that its user holds before the camera. */
export interface IBarcodeScanner {
  scan(): Outcome<[BarcodeResult], [failure: unknown]>;
}
