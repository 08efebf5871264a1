import $ from 'jquery';
import { findBounds } from '#core/geo/findBounds';
import type { LatLng } from '#core/geo/maps/IGeoMap';
import { TrackerLayer } from '#core/layers/trackers/google/TrackerLayer';
import type { ITrackerView } from '#core/layers/trackers/google/TrackerView';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import { UIFactory } from '#core/ui/common/UIFactory';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { ITrackerViewControl } from '#core/ui/places/TrackerViewControl';
import { UIUtils } from '#core/utils/UIUtils';
import { deselectOthers } from './deselectOthers';
import { holdStill, lookAt, measureSheet } from './lookAt';
import { onMapOpened } from './onMapOpened';

/** The button that shows all vehicles of the user on the map, and hides them again. */
export class TrackersOnMap extends BaseUIControl {
  static {
    Classes.createClass(TrackersOnMap, 'products.corvane.ui.TrackersOnMap');
  }

  /** There is none before somebody wants to see them. */
  private m_layer?: TrackerLayer;
  /** Nor of this one, before a vehicle is tapped. */
  private m_info?: ITrackerViewControl;
  /** That of the selected vehicle may be known long before the others'. */
  private readonly m_onPositions = () => {
    const places = this.findPlaces();
    if (places.length < 2) return;
    this.stopWaiting();
    lookAt(this.getMap(), findBounds(places)!, this.getParentPage()!.jq('trackerPosInfo')[0]);
  };

  override onCreated(): void {
    super.onCreated();
    this.getButton().on('vclick', () => this.toggle());
    onMapOpened(this.getMap(), () => this.open());
  }

  /** Nobody watches the vehicles of a map that can't be seen. */
  override notifyParentHide(): void {
    super.notifyParentHide();
    this.m_layer?.setVisible(false);
    this.stopWaiting();
  }

  private open(): void {
    const manager = appDomain.app.getTrackerManager();
    this.getButton().setVisible(manager.getTrackers().getLength() > 1);
    // A renewed sign-in has brought other records since the last visit.
    if (this.m_layer && this.m_layer.getManager() !== manager) {
      this.m_layer.setManager(manager);
      this.m_info?.setVisible(false);
    }
    this.m_layer?.setVisible(this.getButton().getPressed());
  }

  private toggle(): void {
    const isOn = this.getButton().getPressed();
    this.m_layer ??= this.createLayer();
    this.m_layer.setVisible(isOn);
    if (!isOn) {
      this.stopWaiting();
      this.m_layer.setIsAllSelected(false);
      return;
    }
    this.m_layer.getViews().addItemsWatch(['setPos'], this.m_onPositions);
    this.m_onPositions();
  }

  private stopWaiting(): void {
    this.m_layer?.getViews().removeItemsWatch(['setPos'], this.m_onPositions);
  }

  private createLayer(): TrackerLayer {
    const map = this.getMap();
    const layer = create(TrackerLayer, { id: 'trackers' });
    layer.setParams({ map: map.getMap(), manager: appDomain.app.getTrackerManager() });
    map.getLayerManager().addLayer(layer);
    // Who looks around already does not wait to be shown all of them.
    map.getMap()!.on('dragstart', () => this.stopWaiting());
    const findView = ({ currentTarget }: JQuery.TriggeredEvent) =>
      $(currentTarget as Element).iui() as unknown as ITrackerView;
    layer.onViews('vclick', undefined, (event) => findView(event).setIsSelected(true));
    layer.onViews('selected', undefined, (event, isSelected: boolean) => {
      const view = findView(event);
      if (isSelected) this.showInfo(view);
      else if (view === this.m_info?.getView()) this.m_info.setVisible(false);
    });
    return layer;
  }

  private showInfo(view: ITrackerView): void {
    deselectOthers(this.getMap(), this.m_layer!);
    holdStill(this.getMap());
    this.m_info ??= this.createInfo();
    this.m_info.setView(view);
    this.m_info.setVisible(true);
    this.keepAbove(view);
  }

  private keepAbove(view: ITrackerView): void {
    view.keepAbove(measureSheet(this.getMap().get$Dom()[0], this.m_info!.get$Dom()[0]));
  }

  /** It lies on the page, beside the other sheets. */
  private createInfo(): ITrackerViewControl {
    const $declaration = $(UIFactory.createHtmlDeclaration('TrackerViewControl')).appendTo(
      this.getParent()!.get$Dom(),
    );
    const info = UIFactory.createControl($declaration, this.m_uiManager) as ITrackerViewControl;
    info.on('close', () => {
      const view = info.getView()!;
      view.setIsSelected(false);
      view.focus();
    });
    // It grows as its answers come. Who looks elsewhere by then is left there.
    new ResizeObserver(([{ contentRect }]) => {
      const view = info.getView();
      if (!contentRect.height || !view) return;
      if (UIUtils.uiIsIntersects(view.get$Dom(), this.getMap().get$Dom())) this.keepAbove(view);
    }).observe(info.get$Dom()[0]);
    return info;
  }

  private findPlaces(): LatLng[] {
    const places = this.m_layer!.getViews()
      .toArray()
      .map((view) => view.getDataModel().getGeoPos());
    return places.filter((place) => place?.isValid()) as LatLng[];
  }

  private getMap(): GoogleMapControl {
    return this.getParentPage()!.ui<GoogleMapControl>('map')!;
  }

  private getButton(): Button {
    return this.ui<Button>('allTrackersButton')!;
  }
}
