import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import { pointTo } from '#core/geo/maps/pointTo';
import { BaseView } from '#core/layers/BaseView';
import type { ViewsLayer } from '#core/layers/google/RecordLayer';
import { keepInView } from '#core/layers/keepInView';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { Point } from '#core/math/Point';
import { fromCorner } from '#core/resources/fromCorner';
import type { IImageDesc } from '#core/resources/IImageDesc';
import { Images } from '#core/resources/Images';
import { Classes } from '#core/system/Classes';
import { findHeading } from '#core/trackers/findHeading';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** A vehicle where it is now, with its name. It is watched as long as the view is shown. */
export class TrackerView extends BaseView(BaseUIControl) {
  static {
    Classes.createClass(TrackerView, 'core.layers.trackers.google.TrackerView');
  }

  declare protected m_dataModel?: ITracker;
  protected override readonly m_shown = ['getIconId', 'getName'];
  protected m_map!: IGeoMap;
  protected m_overlay!: IMapOverlay;
  protected m_layer!: ViewsLayer;
  /** There is none before the view is seen for the first time. */
  private m_icon?: IImageDesc;
  private m_isWatching = false;
  private m_hasMoved = false;
  /** Where it was drawn last. None while it can't be seen. */
  private m_seenPlace?: GeoPoint;

  override remove(): void {
    this.setWatching(false);
    super.remove();
  }

  override getDataModel(): ITracker {
    return this.m_dataModel!;
  }

  /** Only a vehicle that somebody watches tells where it is. */
  setWatching(isWatching: boolean): void {
    if (isWatching === this.m_isWatching) return;
    this.m_isWatching = isWatching;
    this.getDataModel().setMonitoringEnabled(isWatching);
  }

  /** Moves the map, if need be, so that the vehicle is seen above a sheet that takes so many pixels, or to its right. */
  keepAbove(sheet: { bottom: number; left: number }): void {
    keepInView(this.m_$dom[0], this.m_map, this.m_overlay, sheet);
  }

  /** The keyboard goes on from the vehicle. */
  override focus(): void {
    this.jq('trackerViewContainer')[0].focus({ preventScroll: true });
  }

  draw(): void {
    const [element] = this.m_$dom;
    const lastPlace = this.m_seenPlace;
    this.m_seenPlace = undefined;
    const place = this.getDataModel().getGeoPos();
    const pixel = this.findPixel(place);
    const isShown = pixel && (this.m_layer.takeRoom(pixel) || this.m_isSelected);
    if (isShown && !this.m_icon) this.updateInfo();
    if (!isShown || !this.m_icon) {
      this.m_layer.place(element, undefined);
      return;
    }
    this.m_layer.place(element, pixel, this.m_hasMoved ? this.findPixel(lastPlace) : undefined);
    if (this.m_hasMoved) pointTo(element.firstElementChild!, findHeading(this.getDataModel()));
    this.m_hasMoved = false;
    this.m_seenPlace = place;
  }

  invalidatePos(): void {
    this.m_hasMoved = true;
    this.m_layer.redraw();
  }

  private findPixel(place?: GeoPoint | null): Point | undefined {
    return place?.isValid() ? this.m_overlay.getProjection()?.fromLatLngToDivPixel(place) : undefined;
  }

  protected override updateInfo(): void {
    const tracker = this.getDataModel();
    this.m_icon = Images.get(`TrackerIcon${tracker.getIconId()}`, 'TrackerIconDefault')?.map;
    const [icon, name] = this.m_$dom[0].firstElementChild!.children;
    const { x, y } = fromCorner(this.m_icon?.anchor);
    icon.setAttribute('style', this.m_icon?.getStyle() ?? '');
    this.m_$dom.css({ marginLeft: -x, marginTop: -y });
    name.textContent = tracker.getName();
  }
}

export type ITrackerView = TrackerView;
