import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { settings } from '#platform/settings';
import type { TypedMap } from './IMapType';
import { MapType } from './MapType';

/** The open street map as a type of the map. */
export class MapOsmType extends MapType {
  static {
    Classes.createClass(MapOsmType, 'core.geo.maps.google.MapOsmType');
  }

  constructor(id: string, map: TypedMap) {
    super(id, map);
    map.registerTiles(id, {
      name: 'OpenStreetMap',
      tileSize: 256,
      maxZoom: 18,
      getTileUrl: (x, y, z) => format(settings.mapTiles, { x, y, z }),
    });
  }

  override apply(): void {
    this.m_map.setMapType(this.m_id);
  }
}
