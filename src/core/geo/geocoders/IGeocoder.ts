import type { Outcome } from '#core/base/Deferred';
import type { IGeocoderResult } from './IGeocoderResult';

/** Finds places by their address, and addresses by their position. */
export interface IGeocoder {
  getName(): string;
  geocode(address: string): Outcome<[IGeocoderResult[]]>;
  reverseGeocode(lat: number, lng: number): Outcome<[IGeocoderResult]>;
}
