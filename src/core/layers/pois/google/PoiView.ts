import { setDrawing } from '#core/geo/maps/drawing';
import type { IGeoMap, IMapMarker, IMapOverlay, LatLng } from '#core/geo/maps/IGeoMap';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { BaseView } from '#core/layers/BaseView';
import type { ViewsLayer } from '#core/layers/google/RecordLayer';
import { GeoPoint } from '#core/math/GeoPoint';
import type { IPoi } from '#core/pois/IPoi';
import type { IPoiEditor } from '#core/pois/IPoiEditor';
import { fromCorner } from '#core/resources/fromCorner';
import type { IImageDesc } from '#core/resources/IImageDesc';
import { Images } from '#core/resources/Images';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { NameValidator } from '#core/validators/NameValidator';

/** It stands above all that can't be dragged. */
const Z_INDEX = 12;

/** A place on the map, by its icon and name. While it is edited it can be dragged, or put down by a tap on the map. */
export class PoiView extends BaseView(BaseValidatable(BaseUIControl)) {
  static {
    Classes.createClass(PoiView, 'core.layers.pois.google.PoiView');
  }

  declare protected m_dataModel?: IPoi;
  protected override readonly m_shown = ['getName'];
  declare protected m_dataModelEditor?: IPoiEditor;
  protected m_map!: IGeoMap;
  protected m_overlay!: IMapOverlay;
  protected m_layer!: ViewsLayer;
  private m_icon?: IImageDesc;
  /** In the place of the icon, only while the place is edited. */
  private m_marker?: IMapMarker;
  private readonly m_validate = () => void this.validate();
  /** While it is being saved, it waits where it was. */
  private readonly m_move = (_event: unknown, { lat, lng }: LatLng) => {
    const editor = this.m_dataModelEditor!;
    if (editor.getIsCommitting()) this.invalidatePos();
    else editor.setPos(new GeoPoint(lng, lat));
  };

  override getDataModel(): IPoi {
    return this.m_dataModel!;
  }

  override getDataModelEditor(isNew?: boolean): IPoiEditor {
    return super.getDataModelEditor(isNew) as IPoiEditor;
  }

  /** While it is edited, a place is valid with a name and a position. */
  override doValidate(): boolean {
    const editor = this.m_dataModelEditor;
    return !editor || (new NameValidator().validate(editor.getName()) && this.isHasPos());
  }

  draw(): void {
    const place = this.m_icon && this.findPlace();
    const pixel = place && this.m_overlay.getProjection()?.fromLatLngToDivPixel(place);
    const isShown = pixel && (this.m_layer.takeRoom(pixel) || this.m_isSelected);
    this.m_layer.place(this.m_$dom[0], isShown ? pixel : undefined);
  }

  invalidatePos(): void {
    this.m_marker?.setPosition(this.findPlace());
    this.m_layer.redraw();
  }

  protected override doSetDataModel(): void {
    this.updateInfo();
  }

  protected override doInvalidateEditing(): void {
    this.m_$dom.attr('data-editing', String(this.m_isEditing));
    this.m_marker?.remove();
    this.m_marker = undefined;
    this.m_map.off('click', this.m_move);
    setDrawing(this.m_map, this.m_isEditing);
    if (this.m_isEditing) this.beginMoving(this.m_dataModelEditor!);
    this.validate();
  }

  private findPlace(): LatLng | undefined {
    return this.isHasPos() ? (this.getPos() as LatLng) : undefined;
  }

  private beginMoving(editor: IPoiEditor): void {
    WatchHelper.addWatch('getName', editor, this.m_validate);
    this.m_map.on('click', this.m_move);
    if (!this.m_icon) return;
    this.m_marker = this.m_map.createMarker({
      icon: this.m_icon,
      title: editor.getName(),
      draggable: true,
      clickable: true,
      zIndex: Z_INDEX,
    });
    this.m_marker.on('dragstart', () => this.setIsSelected(true)).on('drag', this.m_move);
    this.invalidatePos();
  }

  protected override updateInfo(): void {
    const poi = this.getDataModel();
    this.m_icon = Images.get(`PoiIcon${poi.getIconId()}`, 'PoiIconDefault')?.map;
    const { x, y } = fromCorner(this.m_icon?.anchor);
    this.m_$dom.css({ marginLeft: -x, marginTop: -y });
    this.jq('icon').html(this.m_icon?.getDiv() ?? '');
    this.jq('name').text(poi.getName());
    this.invalidatePos();
  }
}

export type IPoiView = PoiView;
