import type { LatLng } from '#core/geo/maps/IGeoMap';
import type { TypedMap } from '#core/geo/maps/tiles';
import { Point } from '#core/math/Point';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { settings } from '#platform/settings';
import { MapType } from './MapType';

/** How many hosts share the tiles. */
const HOSTS = 5;

/** The first eccentricity of the WGS-84 ellipsoid. */
const E = 0.0818197;

/** The middle of the world's square, and its pixels for a radian. */
const MIDDLE = 128;
const RADIUS = MIDDLE / Math.PI;

const PRECISION = 1e-7;

/** These tiles are made for the ellipsoid, where others take the earth for a sphere. */
const projection = {
  toPixel({ lat, lng }: LatLng): Point {
    const sine = Math.sin((lat * Math.PI) / 180);
    const height = Math.atanh(sine) - E * Math.atanh(E * sine);
    return new Point(MIDDLE + (lng * MIDDLE) / 180, Math.abs(MIDDLE - RADIUS * height));
  },

  toPlace({ x, y }: Point): LatLng {
    const height = Math.abs(y - MIDDLE) / RADIUS;
    let [before, angle] = [
      Number.POSITIVE_INFINITY,
      Math.abs(2 * Math.atan(Math.exp(-height)) - Math.PI / 2),
    ];
    while (Math.abs(angle - before) > PRECISION) {
      before = angle;
      const sine = Math.sin(before);
      const bend = ((1 - E * sine) / (1 + E * sine)) ** E;
      angle = Math.asin(1 - ((1 + sine) * bend) / Math.exp(2 * height));
    }
    const lat = (angle * 180) / Math.PI;
    return { lat: y > MIDDLE ? -lat : lat, lng: ((x - MIDDLE) * 180) / MIDDLE };
  },
};

/** The Yandex map as a type of the map. */
export class MapYandexType extends MapType {
  static {
    Classes.createClass(MapYandexType, 'core.geo.maps.google.MapYandexType');
  }

  constructor(id: string, map: TypedMap) {
    super(id, map);
    map.registerTiles(id, {
      name: 'Yandex',
      tileSize: 256,
      maxZoom: 17,
      projection,
      getTileUrl: (x, y, z) => {
        const query = new URLSearchParams({
          l: 'map',
          v: '4.14',
          x: String(x),
          y: String(y),
          z: String(z),
          lang: appDomain.app.getLocale(),
        });
        return `https://${format(settings.yandexTiles, { host: (x + y) % HOSTS })}/tiles?${query}`;
      },
    });
  }
}
