import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { GeoLocation } from './GeoLocation';
import type { IGeoLocation } from './IGeoLocation';

/** Makes the source of the phone's position. */
export class GeoLocationFactory {
  static {
    Classes.createClass(GeoLocationFactory, 'core.geo.GeoLocationFactory');
  }

  static createInstance(options: PositionOptions): IGeoLocation {
    return create(GeoLocation, options);
  }
}
