import { type Outcome, rejected } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { IGeocoder } from './IGeocoder';
import type { IGeocoderResult } from './IGeocoderResult';

/** The common base of the geocoders. A look-up that a service doesn't offer fails at once. */
export abstract class BaseGeocoder implements IGeocoder {
  static {
    Classes.createClass(BaseGeocoder, 'core.geo.geocoders.BaseGeocoder');
  }

  abstract getName(): string;

  geocode(_address: string): Outcome<[IGeocoderResult[]]> {
    return rejected();
  }

  reverseGeocode(_lat: number, _lng: number): Outcome<[IGeocoderResult]> {
    return rejected();
  }
}
