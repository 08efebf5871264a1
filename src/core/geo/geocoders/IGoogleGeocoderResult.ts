import type { IGeocoderResult } from './IGeocoderResult';

export interface IGoogleGeocoderResult extends IGeocoderResult {
  /** Fills the address from one entry of the map provider's answer. */
  loadFromData(data: object): void;
}
