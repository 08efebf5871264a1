import { OSM_TILES, type TypedMap } from '#core/geo/maps/tiles';
import { Classes } from '#core/system/Classes';
import { MapType } from './MapType';

/** The open street map as a type of the map. */
export class MapOsmType extends MapType {
  static {
    Classes.createClass(MapOsmType, 'core.geo.maps.google.MapOsmType');
  }

  constructor(id: string, map: TypedMap) {
    super(id, map);
    map.registerTiles(id, OSM_TILES);
  }
}
