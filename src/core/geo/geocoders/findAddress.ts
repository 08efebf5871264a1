import { type Outcome, rejected } from '#core/base/Deferred';
import type { GeoPoint } from '#core/math/GeoPoint';
import { GeocoderFactory } from './GeocoderFactory';
import type { IGeocoderResult } from './IGeocoderResult';

const GEOCODER = { className: 'core.geo.geocoders.OstrelGeocoder' };

/** The address of a place; rejected without one. The geocoder remembers what it was asked. */
export function findAddress({ lat, lng }: Partial<GeoPoint> = {}): Outcome<[IGeocoderResult]> {
  if (!lat || !lng) return rejected();
  return new GeocoderFactory().createInstance(GEOCODER).reverseGeocode(lat, lng);
}
