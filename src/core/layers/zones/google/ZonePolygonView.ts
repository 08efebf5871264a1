import { Consts } from '#core/consts/Consts';
import type { IMapPolygon, PolygonStyle } from '#core/geo/maps/IGeoMap';
import { Classes } from '#core/system/Classes';
import { ZoneView } from './ZoneView';

/** A zone with its area, in its colour. It tells of "polygonClick". */
export class ZonePolygonView extends ZoneView {
  static {
    Classes.createClass(ZonePolygonView, 'core.layers.zones.google.ZonePolygonView');
  }

  static readonly ZONE_VIEW_POLYGON_SETTINGS: PolygonStyle = {
    strokeOpacity: 1,
    strokeWeight: 2,
    fillOpacity: 0.1,
  };

  static {
    Consts.copyTo(ZonePolygonView);
  }

  private m_polygon!: IMapPolygon;

  override onCreated(): void {
    super.onCreated();
    this.m_polygon = this.m_map.createPolygon({ style: {}, zIndex: -1 });
    this.m_polygon.on('click', () => this.trigger('polygonClick'));
  }

  override remove(): void {
    super.remove();
    this.m_polygon.remove();
  }

  protected override update(): void {
    super.update();
    const color = this.getDataModel().getColor();
    const settings = ZonePolygonView.ZONE_VIEW_POLYGON_SETTINGS;
    const fillOpacity = settings.fillOpacity! * (this.m_isSelected ? 2.5 : 1);
    this.m_polygon.setStyle({ ...settings, strokeColor: color, fillColor: color, fillOpacity });
    this.m_polygon.setPath(this.m_isEditing ? [] : this.getPlaces());
  }
}
