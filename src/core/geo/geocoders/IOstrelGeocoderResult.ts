import type { IGeocoderResult } from './IGeocoderResult';

export interface IOstrelGeocoderResult extends IGeocoderResult {
  /** Fills the address from the answer of the service's own geocoding server. */
  loadFromData(data: object): void;
}
