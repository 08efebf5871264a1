import { Classes } from '#core/system/Classes';
import { GeoTrackingBackground } from './GeoTrackingBackground';
import type { IGeoTrackingBackground } from './IGeoTrackingBackground';

/** Makes the handle of the phone's own tracking. */
export class GeoTrackingBackgroundFactory {
  static {
    Classes.createClass(GeoTrackingBackgroundFactory, 'core.geo.GeoTrackingBackgroundFactory');
  }

  static createInstance(): IGeoTrackingBackground {
    return new GeoTrackingBackground();
  }
}
