import type { IMapOverlay } from '#core/geo/maps/IGeoMap';
import { BaseView } from '#core/layers/BaseView';
import type { IMarkerLayer } from '#core/layers/markers/IMarkerLayer';
import type { IMarkerView, MarkerOptions } from '#core/layers/markers/IMarkerView';
import { placeIcon } from '#core/layers/placeIcon';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { IImageDesc } from '#core/resources/IImageDesc';
import { Images } from '#core/resources/Images';
import { Classes } from '#core/system/Classes';
import { BaseUIControl, type ControlOptions } from '#core/ui/common/BaseUIControl';

const DEFAULT_ICON = 'MarkerIconDefault';

export class MarkerView extends BaseView(BaseUIControl) implements IMarkerView {
  static {
    Classes.createClass(MarkerView, 'core.layers.markers.google.MarkerView');
  }

  protected override m_visible = false;
  protected m_overlay?: IMapOverlay;
  protected m_layer!: IMarkerLayer;
  protected m_iconId?: string;
  protected m_showInfoUIOnSelected = true;
  protected m_removeOnCloseInfoUI = false;
  private m_icon?: IImageDesc;
  /** Where the marker was shown; one that the user has closed keeps it, and stays hidden. */
  private m_lastPoint?: GeoPoint;

  override construct(options: ControlOptions & MarkerOptions): void {
    const { selected, showInfoOnSelected } = options;
    super.construct({ ...options, isSelected: selected, showInfoUIOnSelected: showInfoOnSelected });
  }

  override onCreated(): void {
    super.onCreated();
    this.m_icon = Images.get(this.m_iconId ?? DEFAULT_ICON, DEFAULT_ICON)?.map;
    this.jq('icon').html(this.m_icon?.getDiv() ?? '');
    this.ui('closeButton')?.on('vclick', () => this.close());
    this.invalidateSelected();
  }

  getIconId(): string | undefined {
    return this.m_iconId;
  }

  /** To be called before the marker is made. */
  setIconId(id: string): void {
    this.m_iconId = id;
  }

  getInfoUI(): BaseUIControl | undefined {
    return this.ui('infoContainer');
  }

  getShowInfoUIOnSelected(): boolean {
    return this.m_showInfoUIOnSelected;
  }

  setShowInfoUIOnSelected(show: boolean): void {
    this.m_showInfoUIOnSelected = show;
  }

  showInfoUI(): void {
    this.getInfoUI()?.setVisible(true);
  }

  hideInfoUI(): void {
    this.getInfoUI()?.setVisible(false);
  }

  getRemoveOnCloseInfoUI(): boolean {
    return this.m_removeOnCloseInfoUI;
  }

  setRemoveOnCloseInfoUI(remove: boolean): void {
    this.m_removeOnCloseInfoUI = remove;
  }

  draw(): void {
    const pos = this.getPos();
    if (!this.m_icon || !pos?.isValid()) {
      this.m_lastPoint = undefined;
      this.setVisible(false);
      return;
    }
    if (!this.m_lastPoint) this.setVisible(true);
    this.m_lastPoint = pos;
    placeIcon(this.m_$dom, this.m_icon, pos, this.m_overlay);
  }

  invalidatePos(): void {
    this.draw();
  }

  protected override doInvalidateSelected(): void {
    if (this.m_showInfoUIOnSelected) this.getInfoUI()?.setVisible(this.m_isSelected);
  }

  private close(): void {
    this.setVisible(false);
    if (this.m_removeOnCloseInfoUI) this.m_layer.removeMarker(this);
  }
}
