import { IFactory } from '#core/base/IFactory';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import './GoogleGeocoder';
import type { IGeocoder } from './IGeocoder';
import './OstrelGeocoder';

/** Makes a geocoder by the full name of its class. */
export class GeocoderFactory implements IFactory<{ className: string }, IGeocoder> {
  static {
    Classes.createClass(GeocoderFactory, 'core.geo.geocoders.GeocoderFactory');
    Classes.inherit(GeocoderFactory, IFactory);
  }

  createInstance({ className }: { className: string }): IGeocoder {
    const type = appDomain.getClass(className) as (new () => IGeocoder) | undefined;
    if (!type) throw new Error(`No geocoder ${className}`);
    return new type();
  }
}
