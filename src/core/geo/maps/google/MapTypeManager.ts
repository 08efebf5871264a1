import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { TypedMap } from '#core/geo/maps/tiles';
import { Classes } from '#core/system/Classes';
import type { IMapType } from './IMapType';
import type { IMapTypeManager } from './IMapTypeManager';
import { MapTypes } from './MapTypes';

/** The types that one map offers, and the one that it shows. Watch `setSelected` to follow it. */
export class MapTypeManager implements IMapTypeManager {
  static {
    Classes.createClass(MapTypeManager, 'core.geo.maps.google.MapTypeManager');
  }

  private readonly m_mapTypes = new HashTableCollection<IMapType>();
  private m_selected?: IMapType;

  constructor(private readonly m_map: TypedMap) {}

  getMapTypes(): HashTableCollection<IMapType> {
    return this.m_mapTypes;
  }

  getSelected(): IMapType | undefined {
    return this.m_selected;
  }

  setSelected(id?: string | null): void {
    const selected = id ? this.m_mapTypes.getItem(id) : undefined;
    if (selected === this.m_selected) return;
    this.m_selected = selected;
    selected?.apply();
  }

  register(id: string): void {
    const type = MapTypes.createInstance(id, this.m_map);
    if (type) this.m_mapTypes.addItem(id, type);
  }
}
