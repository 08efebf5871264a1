import { findBounds } from '#core/geo/findBounds';
import type { IGeoMap, IMapOverlay, LatLng } from '#core/geo/maps/IGeoMap';
import { BaseView } from '#core/layers/BaseView';
import type { ViewsLayer } from '#core/layers/google/RecordLayer';
import { Point } from '#core/math/Point';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { IZone } from '#core/zones/IZone';
import type { IZoneEditor } from '#core/zones/IZoneEditor';

/** A zone that has fewer pixels from side to side is too small for its name. */
const MIN_WIDTH = 56;

/** A zone on the map: its name, in the middle of the rectangle around its corners. */
export abstract class ZoneView extends BaseView(BaseValidatable(BaseUIControl)) {
  static {
    Classes.createClass(ZoneView, 'core.layers.zones.google.ZoneView');
  }

  declare protected m_dataModel?: IZone;
  protected override readonly m_shown = ['getName', 'getColor'];
  declare protected m_dataModelEditor?: IZoneEditor;
  protected m_map!: IGeoMap;
  protected m_overlay!: IMapOverlay;
  protected m_layer!: ViewsLayer;

  override getDataModel(): IZone {
    return this.m_dataModel!;
  }

  override getDataModelEditor(isNew?: boolean): IZoneEditor {
    return super.getDataModelEditor(isNew) as IZoneEditor;
  }

  /** Places the name. It runs for every zone whenever the map has moved. */
  draw(): void {
    this.place(this.findMiddle());
  }

  /** However much of the zone changes at once, it is drawn once. */
  invalidatePos(): void {
    this.callLater(this.update);
  }

  protected update(): void {
    this.setBounds(findBounds(this.getPlaces()));
    this.jq('name').text(this.getDataModel().getName());
    this.m_layer.redraw();
  }

  protected place(point: Point | undefined): void {
    this.m_layer.place(this.m_$dom[0], point);
  }

  /** The corners of the zone. */
  protected getPlaces(): LatLng[] {
    return this.getDataModel().getPoints() as LatLng[];
  }

  protected override updateInfo(): void {
    this.invalidatePos();
  }

  protected override doInvalidateSelected(): void {
    this.invalidatePos();
  }

  /** None for a zone whose name nobody could read. */
  private findMiddle(): Point | undefined {
    const [bounds, projection] = [this.getBounds(), this.m_overlay.getProjection()];
    if (!bounds || !projection) return undefined;
    const [west, east] = [bounds.southWest, bounds.northEast].map((corner) =>
      projection.fromLatLngToDivPixel(corner),
    );
    const middle = new Point((west.x + east.x) / 2, (west.y + east.y) / 2);
    const isWide = east.x - west.x >= MIN_WIDTH;
    return (isWide && this.m_layer.takeRoom(middle)) || this.m_isSelected ? middle : undefined;
  }
}

export type IZoneView = ZoneView;
