import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IMapType, TypedMap } from './IMapType';

interface TypeTable {
  toNativeGoogleType(id: string): string | undefined;
}

/** One of the types that the map has itself. */
export class MapType implements IMapType {
  static {
    Classes.createClass(MapType, 'core.geo.maps.google.MapType');
  }

  constructor(
    protected readonly m_id: string,
    protected readonly m_map: TypedMap,
  ) {}

  getId(): string {
    return this.m_id;
  }

  apply(): void {
    // The table makes the types, so it can't be imported here.
    const types = appDomain.getClass('core.geo.maps.google.MapTypes') as TypeTable;
    this.m_map.setMapType(types.toNativeGoogleType(this.m_id));
  }
}
