import { Classes } from '#core/system/Classes';
import type { GeoFix, IGeoLocationPoint } from './IGeoLocationPoint';

/** One fix of the phone's own position, as the application keeps and sends it. */
export class GeoLocationPoint implements IGeoLocationPoint {
  static {
    Classes.createClass(GeoLocationPoint, 'core.geo.GeoLocationPoint');
  }

  lat: GeoFix['lat'];
  lng: GeoFix['lng'];
  accuracy: GeoFix['accuracy'];
  timestamp: GeoFix['timestamp'];
  speed: GeoFix['speed'];

  loadFromJson(data?: GeoFix | null): void {
    if (!data) return;
    const { lat, lng, accuracy, timestamp, speed } = data;
    Object.assign(this, { lat, lng, accuracy, timestamp, speed });
  }

  saveToJson(): GeoFix {
    const { lat, lng, accuracy, timestamp, speed } = this;
    return { lat, lng, accuracy, timestamp, speed };
  }
}
