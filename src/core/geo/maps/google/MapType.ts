import type { TypedMap } from '#core/geo/maps/tiles';
import { Classes } from '#core/system/Classes';
import type { IMapType } from './IMapType';

/** The names that the map provider has for its own types. */
export const NATIVE_TYPES: Partial<Record<string, string>> = {
  GOOGLE_ROADMAP: 'roadmap',
  GOOGLE_SATELLITE: 'satellite',
  GOOGLE_TERRAIN: 'terrain',
  GOOGLE_HYBRID: 'hybrid',
};

/** A type that the map has itself or, in a derived class, one whose tiles are registered under its id. */
export class MapType implements IMapType {
  static {
    Classes.createClass(MapType, 'core.geo.maps.google.MapType');
  }

  constructor(
    private readonly m_id: string,
    private readonly m_map: TypedMap,
  ) {}

  getId(): string {
    return this.m_id;
  }

  apply(): void {
    this.m_map.setMapType(NATIVE_TYPES[this.m_id] ?? this.m_id);
  }
}
