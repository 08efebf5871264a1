import type { IGeoMap, IMapOverlay, LatLng } from '#core/geo/maps/IGeoMap';
import { BaseView } from '#core/layers/BaseView';
import { keepInView } from '#core/layers/keepInView';
import { placeIcon } from '#core/layers/placeIcon';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIFactory } from '#core/ui/common/UIFactory';

/** The box that tells of the event. */
interface Info extends BaseUIControl {
  setView(view: TripEventView): void;
}

/** Something that happened on a trip, as an icon on the map. As long as it is selected, a box tells more. */
export class TripEventView extends BaseView(BaseUIControl) {
  static {
    Classes.createClass(TripEventView, 'core.layers.trip_events.google.TripEventView');
  }

  declare protected m_dataModel?: BaseTripEvent;
  protected m_map?: IGeoMap;
  protected m_overlay?: IMapOverlay;
  private m_info?: Info;
  /** On a phone that was turned the map would cut the box. Who looks elsewhere is left there. */
  private readonly m_onResize = () => {
    if (this.m_map!.getBounds()?.contains(this.getPos() as LatLng)) this.keepInfoInView();
  };

  override getDataModel(): BaseTripEvent {
    return this.m_dataModel!;
  }

  draw(): void {
    const [event, pos] = [this.getDataModel(), this.getPos()];
    const icon = event.getTypeIcons()?.map;
    if (icon && pos?.isValid()) placeIcon(this.m_$dom, icon, pos, this.m_overlay, event.getShift());
  }

  invalidatePos(): void {
    this.setVisible(this.isHasPos());
    this.draw();
  }

  /** The keyboard goes on from the icon. */
  override focus(): void {
    this.jq('tripEventViewContainer')[0].focus({ preventScroll: true });
  }

  protected override doSetDataModel(): void {
    const event = this.getDataModel();
    this.jq('iconTripType').html(event.getTypeIcons()?.map?.getDiv() ?? '');
    this.jq('tripEventViewContainer').attr('aria-label', event.getName());
    this.setPos(event.getGeoPos() ?? null);
    this.invalidatePos();
  }

  protected override doInvalidateSelected(): void {
    this.m_map?.off('resize', this.m_onResize);
    if (this.m_isSelected) this.showInfo();
    else this.m_info?.setVisible(false);
  }

  private showInfo(): void {
    this.m_info ??= this.createInfo();
    this.m_info.setVisible(true);
    this.m_map?.on('resize', this.m_onResize);
    this.keepInfoInView();
  }

  private keepInfoInView(): void {
    if (this.m_map && this.m_overlay) keepInView(this.m_info!.get$Dom()[0], this.m_map, this.m_overlay);
  }

  /** Few of all events are ever asked for. */
  private createInfo(): Info {
    const $declaration = this.jq('popupTripEventViewContainer')
      .append(UIFactory.createHtmlDeclaration('TripEventViewControl'))
      .children();
    const info = UIFactory.createControl($declaration, this.m_uiManager) as Info;
    info.setView(this);
    return info;
  }
}

export type ITripEventView = TripEventView;
