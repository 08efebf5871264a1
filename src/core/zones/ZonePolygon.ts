import { Classes } from '#core/system/Classes';
import { BaseZone, type ZoneOptions } from './BaseZone';
import { ZonePolygonEditor } from './ZonePolygonEditor';
import { ZoneTypes } from './ZoneTypes';

export class ZonePolygon extends BaseZone {
  static {
    Classes.createClass(ZonePolygon, 'core.zones.ZonePolygon');
  }

  override construct(options?: ZoneOptions): void {
    super.construct({ ...options, type: ZoneTypes.POLYGON });
  }

  /** A new one each time: what was edited and dropped must not come back. */
  createEditor(): ZonePolygonEditor {
    return new ZonePolygonEditor({ zone: this, user: this.m_user });
  }
}
