import { Classes } from '#core/system/Classes';
import { BaseZoneEditor, type ZoneParams } from './BaseZoneEditor';

export class ZonePolygonEditor extends BaseZoneEditor {
  static {
    Classes.createClass(ZonePolygonEditor, 'core.zones.ZonePolygonEditor');
  }

  protected override fillParams(params: ZoneParams): void {
    super.fillParams(params);
    params.geozone.radius = 0;
  }
}
