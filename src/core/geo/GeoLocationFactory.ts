import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { type Constructable, create } from '#core/system/create';
import type { IGeoLocation } from './IGeoLocation';

interface Source extends IGeoLocation, Constructable {
  construct(options: PositionOptions): void;
}

/** Makes the source of the phone's position. */
export class GeoLocationFactory {
  static {
    Classes.createClass(GeoLocationFactory, 'core.geo.GeoLocationFactory');
  }

  static createInstance(options: PositionOptions): IGeoLocation {
    return create(appDomain.getClass('core.geo.GeoLocation') as new () => Source, options);
  }
}
