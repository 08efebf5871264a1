import { PoiLayer } from '#core/layers/pois/google/PoiLayer';
import { ZoneLayer } from '#core/layers/zones/google/ZoneLayer';
import type { IPoiManager } from '#core/pois/IPoiManager';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { Button } from '#core/ui/common/Button';
import { LateControl } from '#core/ui/common/more/LateControl';
import { onceDrawn } from '#core/ui/common/more/onceDrawn';
import { tellLoadFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { PoiViewControl } from '#core/ui/places/PoiViewControl';
import type { PoiViewListControl } from '#core/ui/places/PoiViewListControl';
import type { RouteViewControl } from '#core/ui/places/RouteViewControl';
import type { ZoneViewControl } from '#core/ui/places/ZoneViewControl';
import type { ZoneViewListControl } from '#core/ui/places/ZoneViewListControl';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { after } from '#platform/clock';
import { bindLiveRoute } from './bindLiveRoute';
import { bindPanel } from './bindPanel';
import { bindRoute } from './bindRoute';
import { deselectOthers } from './deselectOthers';
import { onMapOpened } from './onMapOpened';

/** What the user has drawn on his map, with the buttons and panels that the map's page gets for it. */
export class PlacesOnMap extends LateControl {
  static {
    Classes.createClass(PlacesOnMap, 'products.corvane.ui.PlacesOnMap');
  }

  /** There are none before the map stands. */
  private m_zoneLayer?: ZoneLayer;
  private m_poiLayer?: PoiLayer;
  /** Whether the page was opened, and its map is not yet. */
  private m_isOpening = false;

  override onCreated(): void {
    super.onCreated();
    this.getButton().on('vclick', () => this.toggleSheet());
    this.on('zoneAdded poiAdded', () => this.closeList());
    // The list covers the button that has opened it.
    this.ui('closeListButton')!.on('vclick', () => {
      this.closeList();
      this.getButton().focus();
    });
    // Whatever is chosen on the map has a panel in the place of others.
    this.getMap().on('selected', (_event, isSelected: boolean) => {
      if (!isSelected) return;
      this.closeList();
      this.ui('routePanel')!.setVisible(false);
    });
    // One thing on the map is edited at a time: the lists would offer to begin with another.
    this.getMap().on('beginEditing endEditing', ({ type }) => {
      this.getButton().setDisabled(type === 'beginEditing');
      // The panel that goes with the edit is hidden a moment later.
      after(1, () => this.callLater(this.keepFocus));
    });
    this.on('vclick', () => this.callLater(this.keepFocus));
    bindRoute(this.getMap(), this.ui<RouteViewControl>('routePanel')!);
    bindLiveRoute(this.getMap(), this.getParentPage()!.jq('trackerPosInfo')[0]);
    for (const id of ['zonesButton', 'poisButton']) this.ui(id)!.on('vclick', () => this.showList(id));
    onMapOpened(this.getMap(), () => this.start());
  }

  override notifyParentShow(): void {
    super.notifyParentShow();
    this.m_isOpening = true;
  }

  private start(): void {
    if (this.m_isOpening) this.callLater(this.returnToEdit);
    this.m_isOpening = false;
    if (!this.m_zoneLayer) this.createLayers();
    const [zones, pois] = this.getManagers();
    // A renewed sign-in may have brought others since the last visit.
    this.m_zoneLayer!.setManager(zones);
    this.m_poiLayer!.setManager(pois);
    // The first load may have failed.
    for (const manager of [zones, pois])
      if (manager.checkLoaded().state() === 'pending') onceDrawn(this).done(() => void manager.load());
    this.getButton().setVisible(zones.getIsOffered());
  }

  /** The page opens with the vehicle, and follows it: what is being edited would move away under the finger. */
  private returnToEdit(): void {
    for (const [panelId, listId] of [
      ['zonePanel', 'zoneList'],
      ['poiPanel', 'poiList'],
    ]) {
      const view = this.ui<ZoneViewControl | PoiViewControl>(panelId)!.getView();
      if (view?.getIsEditing()) this.ui(listId)!.trigger('viewChosen', [view]);
    }
  }

  private getManagers(): [IZoneManager, IPoiManager] {
    const { app } = appDomain;
    return [app.getZoneManager!(), app.getPoiManager!()];
  }

  private createLayers(): void {
    const { app } = appDomain;
    const map = this.getMap();
    const zoneLayer = create(ZoneLayer, { id: 'zones' });
    const poiLayer = create(PoiLayer, { id: 'pois' });
    this.m_zoneLayer = zoneLayer;
    this.m_poiLayer = poiLayer;
    zoneLayer.setParams({ map: map.getMap(), manager: app.getZoneManager!() });
    poiLayer.setParams({ map: map.getMap(), manager: app.getPoiManager!() });
    for (const layer of [zoneLayer, poiLayer]) map.getLayerManager().addLayer(layer);
    map.ui('searchControl')!.setParams({ zoneLayer, poiLayer });
    bindPanel({
      map,
      layer: zoneLayer,
      others: [poiLayer],
      list: this.ui<ZoneViewListControl>('zoneList')!,
      panel: this.ui<ZoneViewControl>('zonePanel')!,
      tapEvent: 'polygonClick',
    });
    bindPanel({
      map,
      layer: poiLayer,
      others: [zoneLayer],
      list: this.ui<PoiViewListControl>('poiList')!,
      panel: this.ui<PoiViewControl>('poiPanel')!,
      tapEvent: 'vclick',
    });
  }

  /** It takes the place of the panel of whatever was selected. */
  private toggleSheet(): void {
    deselectOthers(this.getMap());
    const isOpen = this.getButton().getPressed();
    this.ui('placesSheet')!.setVisible(isOpen);
    if (!isOpen) return;
    // Much may have been changed elsewhere; and nobody shall take a list that could not be loaded for an empty one.
    this.getManagers().forEach((manager, index) => {
      const list = this.ui(['zoneList', 'poiList'][index])!;
      tellLoadFailure(this, new Wait(list).follow(manager.load()));
    });
  }

  private showList(buttonId: string): void {
    this.ui('zoneList')!.setVisible(buttonId === 'zonesButton');
    this.ui('poiList')!.setVisible(buttonId === 'poisButton');
  }

  private closeList(): void {
    this.getButton().setPressed(false);
    // At once: a panel takes its place, and the map is about to move, which keeps a slow phone busy.
    this.ui('placesSheet')!.setVisible(false, true);
  }

  /** Many a button goes with its panel or list when it is tapped. The keyboard goes on from the map. */
  private keepFocus(): void {
    const { activeElement, body } = document;
    const isLost = activeElement === body || !activeElement?.getClientRects().length;
    if (isLost) this.getMap().getMap()?.getDiv().focus({ preventScroll: true });
  }

  private getMap(): GoogleMapControl {
    return this.getParentPage()!.ui<GoogleMapControl>('map')!;
  }

  private getButton(): Button {
    return this.ui<Button>('placesButton')!;
  }
}
