import { ApplicationEvent } from '#core/application/IApplication';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { ZoneLayer } from '#core/layers/zones/google/ZoneLayer';
import { ServiceIds } from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { ZoneViewControl } from '#core/ui/places/ZoneViewControl';
import type { ZoneViewListControl } from '#core/ui/places/ZoneViewListControl';
import { bindPanel } from './bindPanel';

/** What the user has drawn on his map, with the buttons and panels that the map's page gets for it. */
export class PlacesOnMap extends BaseUIControl {
  static {
    Classes.createClass(PlacesOnMap, 'products.corvane.ui.PlacesOnMap');
  }

  /** There is none before the map stands. */
  private m_zoneLayer?: ZoneLayer = undefined;
  private readonly m_onChangeUser = () => this.m_zoneLayer?.setManager(appDomain.app.getZoneManager!());

  override onCreated(): void {
    super.onCreated();
    this.getButton().on('vclick', () => this.ui('placesSheet')!.setVisible(this.getButton().getPressed()));
    this.on('viewChosen zoneAdded', () => this.closeList());
    appDomain.app.on(ApplicationEvent.APP_CHANGE_USER, this.m_onChangeUser);
    // The page asks for the map whenever it opens, and again after a failure.
    const map = this.getMap();
    WatchHelper.addWatch('load', map, () => map.checkLoaded().done(() => this.start()));
  }

  override remove(): void {
    appDomain.app.off(ApplicationEvent.APP_CHANGE_USER, this.m_onChangeUser);
    super.remove();
  }

  private start(): void {
    const { app } = appDomain;
    const manager = app.getZoneManager!();
    this.m_zoneLayer ??= this.createZoneLayer();
    // The first load may have failed.
    if (manager.checkLoaded().state() === 'pending') manager.load();
    const isOffered = app.getRateManager().getEnabledService(app.getUser(), ServiceIds.USER_GEO_ZONES_COUNT);
    this.getButton().setVisible(Boolean(isOffered));
  }

  private createZoneLayer(): ZoneLayer {
    const map = this.getMap();
    const layer = create(ZoneLayer, { id: 'zones' });
    layer.setParams({ map: map.getMap(), manager: appDomain.app.getZoneManager!() });
    map.getLayerManager().addLayer(layer);
    map.ui('searchControl')!.setParams({ zoneLayer: layer });
    bindPanel({
      map,
      layer,
      list: this.ui<ZoneViewListControl>('zoneList')!,
      panel: this.ui<ZoneViewControl>('zonePanel')!,
      tapEvent: 'polygonClick',
    });
    return layer;
  }

  private closeList(): void {
    this.getButton().setPressed(false);
    this.ui('placesSheet')!.setVisible(false);
  }

  private getMap(): GoogleMapControl {
    return this.getParentPage()!.ui<GoogleMapControl>('map')!;
  }

  private getButton(): Button {
    return this.ui<Button>('placesButton')!;
  }
}
