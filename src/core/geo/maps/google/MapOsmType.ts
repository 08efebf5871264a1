import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { settings } from '#platform/settings';
import type { TileSource, TypedMap } from './IMapType';
import { MapType } from './MapType';

export const OSM_TILES: TileSource = {
  name: 'OpenStreetMap',
  tileSize: 256,
  maxZoom: 18,
  getTileUrl: (x, y, z) => format(settings.mapTiles, { x, y, z }),
};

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
