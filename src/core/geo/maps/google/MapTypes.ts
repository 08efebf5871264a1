import type { TypedMap } from '#core/geo/maps/tiles';
import { Classes } from '#core/system/Classes';
import { settings } from '#platform/settings';
import type { IMapType } from './IMapType';
import { MapOsmType } from './MapOsmType';
import { MapType, NATIVE_TYPES } from './MapType';

/** The ids of all types that a map can have. Each is also the key of the type's name. */
export class MapTypes {
  static {
    Classes.createClass(MapTypes, 'core.geo.maps.google.MapTypes');
  }

  static readonly GOOGLE_ROADMAP = 'GOOGLE_ROADMAP';
  static readonly GOOGLE_SATELLITE = 'GOOGLE_SATELLITE';
  static readonly GOOGLE_TERRAIN = 'GOOGLE_TERRAIN';
  static readonly GOOGLE_HYBRID = 'GOOGLE_HYBRID';
  static readonly OSM_ROADMAP = 'OSM_ROADMAP';
  static readonly YANDEX_ROADMAP = 'YANDEX_ROADMAP';

  /** None for a type that the map, or this deployment, doesn't have. */
  static createInstance(id: string, map: TypedMap): IMapType | undefined {
    if (id === MapTypes.OSM_ROADMAP) return settings.mapTiles ? new MapOsmType(id, map) : undefined;
    const native = MapTypes.toNativeGoogleType(id);
    return native && map.ownTypes.includes(native) ? new MapType(id, map) : undefined;
  }

  static toNativeGoogleType(id: string): string | undefined {
    return Object.hasOwn(NATIVE_TYPES, id) ? NATIVE_TYPES[id] : undefined;
  }
}
