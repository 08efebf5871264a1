import type { Outcome } from '#core/base/Deferred';
import { SharedLoad } from '#core/base/SharedLoad';
import { Consts } from '#core/consts/Consts';
import { GoogleCamera } from '#core/geo/GoogleCamera';
import { MapTypeManager } from '#core/geo/maps/google/MapTypeManager';
import { MapTypes } from '#core/geo/maps/google/MapTypes';
import type { IGeoMap, IMapMarker, IStreetView, MarkerOptions } from '#core/geo/maps/IGeoMap';
import { loadMapMaker, type MapMaker } from '#core/geo/maps/loadMapMaker';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { LayerManager } from '#core/layers/LayerManager';
import { MarkerLayer } from '#core/layers/markers/google/MarkerLayer';
import { TrafficLayer } from '#core/layers/traffic/google/TrafficLayer';
import { Strings } from '#core/resources/Strings';
import type { IRoute } from '#core/routes/IRoute';
import { GoogleDynamicRouteView } from '#core/routes/views/GoogleDynamicRouteView';
import { GoogleRouteView } from '#core/routes/views/GoogleRouteView';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { Button } from '#core/ui/common/Button';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { LateControl } from '#core/ui/common/more/LateControl';
import { onceDrawn } from '#core/ui/common/more/onceDrawn';
import type { Popup } from '#core/ui/common/more/Popup';
import { after } from '#platform/clock';
import { openOutside } from '#platform/outside';
import type { GoogleMapTypeSwitcher } from './GoogleMapTypeSwitcher';

/** Where the chosen type of the map is kept. */
const TYPE_KEY = 'mapTypeId';

/** The types on which traffic can be seen. */
const TRAFFIC_TYPES: readonly (string | undefined)[] = [MapTypes.GOOGLE_ROADMAP, MapTypes.GOOGLE_HYBRID];

/** A map for a page, which puts its vehicles, events and routes on it. It is loaded with its first page. */
export class GoogleMapControl extends LateControl {
  static {
    Classes.createClass(GoogleMapControl, 'core.ui.GoogleMapControl');
  }

  static readonly CAMERA_DEFAULT_LAT: number = 48.646;
  static readonly CAMERA_DEFAULT_LNG: number = 10.974;
  static readonly CAMERA_ZOOM: number = 5;
  static readonly CAMERA_MIN_ZOOM: number = 2;
  static readonly CAMERA_MAX_ZOOM: number = 20;
  static readonly GOOGLE_MAP_TYPES: readonly string[] = [
    MapTypes.GOOGLE_ROADMAP,
    MapTypes.GOOGLE_SATELLITE,
    MapTypes.GOOGLE_HYBRID,
    MapTypes.OSM_ROADMAP,
  ];
  /** The options of a new map; the constants table has them. */
  static readonly GOOGLE_MAP_OPTIONS: () => object = () => ({});

  static {
    Consts.copyTo(GoogleMapControl);
  }

  /** In several turns, between which a slow phone can draw. */
  private readonly m_build = new SharedLoad(() => {
    const built = onceDrawn(this, loadMapMaker()).then((createMap) => this.build(createMap));
    return onceDrawn(this, built).then(() => this.equip());
  });
  private readonly m_load = new SharedLoad(() =>
    this.checkCreated()
      .then(() => this.m_build.load())
      .done(() => this.selectType(this.m_mapTypeManager!)),
  );
  private m_map?: IGeoMap;
  private m_camera?: GoogleCamera;
  private m_routeView?: GoogleRouteView;
  private m_watchedRouteView?: GoogleDynamicRouteView;
  private m_mapTypeManager?: MapTypeManager;
  private readonly m_layerManager = new LayerManager();
  private m_trafficLayer?: TrafficLayer;
  private m_markerLayer?: MarkerLayer;
  private readonly m_onResize = () => this.invalidateSize();

  override onCreated(): void {
    super.onCreated();
    const typesButton = this.ui('googleMapTypeSwitcherButton');
    if (typesButton) this.getTypesPopup()?.followButton(typesButton);
    this.ui('mapTermsOfUse')?.on('vclick', () => openOutside(Strings.get('MAP_OSM_TERMS_OF_USE_LINK')));
  }

  override remove(): void {
    this.m_uiManager?.off(UIEvents.DO_RESIZE, this.m_onResize);
    this.removeRoute();
    this.removeWatchedRoute();
    for (const layer of this.m_layerManager.getCollection().toArray()) layer.setManager();
    this.m_map?.remove?.();
    super.remove();
  }

  /** Whoever comes back wants to see the map, and not the street that he had looked at. */
  override notifyParentHide(): void {
    super.notifyParentHide();
    this.setStreetViewVisible(false);
  }

  /** None of what the map has is there before it is built. */
  getCamera(): GoogleCamera | undefined {
    return this.m_camera;
  }

  getMap(): IGeoMap | undefined {
    return this.m_map;
  }

  getStreetViewVisible(): boolean {
    return this.getStreetView()?.getVisible() ?? false;
  }

  setStreetViewVisible(visible: boolean): void {
    this.getStreetView()?.setVisible(visible);
  }

  addCBStreetViewVisibleChanged(listener: () => void): void {
    this.getStreetView()?.on('visible_changed', listener);
  }

  removeCBStreetViewVisibleChanged(listener: () => void): void {
    this.getStreetView()?.off('visible_changed', listener);
  }

  getRouteView(): GoogleRouteView | undefined {
    return this.m_routeView;
  }

  getMapTypeManager(): MapTypeManager | undefined {
    return this.m_mapTypeManager;
  }

  getLayerManager(): LayerManager {
    return this.m_layerManager;
  }

  getMarkerLayer(): MarkerLayer | undefined {
    return this.m_markerLayer;
  }

  createMarker(options: MarkerOptions): IMapMarker {
    return this.m_map!.createMarker(options);
  }

  /** For a page that is about to be seen: its map is built in the meantime. */
  prepare(): void {
    this.checkCreated().done(() => this.m_build.prepare());
  }

  checkLoaded(): Outcome<[], []> {
    return this.m_load.check();
  }

  /** Loads and builds the map unless it stands. After a failure the next call tries again, with a new outcome. */
  load(): Outcome<[], []> {
    return this.m_load.load();
  }

  /** Draws a finished route and shows the whole of it. */
  showRoute(route: IRoute): GoogleRouteView {
    const view = new GoogleRouteView(route, this.m_map!);
    this.m_routeView = view;
    after(100, () => {
      if (this.m_routeView === view) this.m_camera!.showRoute(view, 10);
    });
    return view;
  }

  removeRoute(): void {
    this.m_routeView?.remove();
    this.m_routeView = undefined;
  }

  /** Draws a live route, which grows with the vehicle's way. */
  watchRoute(route: IRoute, cameraCenter = false): GoogleDynamicRouteView {
    const view = new GoogleDynamicRouteView(route, this.m_map!);
    this.m_watchedRouteView = view;
    if (cameraCenter)
      after(1, () => {
        if (this.m_watchedRouteView === view) this.m_camera!.showRoute(view);
      });
    return view;
  }

  removeWatchedRoute(): void {
    this.m_watchedRouteView?.remove();
    this.m_watchedRouteView = undefined;
  }

  invalidateSize(): void {
    this.m_map?.resize();
  }

  private build(createMap: MapMaker): void {
    const $container = this.jq('mapContainer');
    const map = createMap($container[0], {
      ...GoogleMapControl.GOOGLE_MAP_OPTIONS(),
      ...$container.dataset(),
      center: { lat: GoogleMapControl.CAMERA_DEFAULT_LAT, lng: GoogleMapControl.CAMERA_DEFAULT_LNG },
      zoom: GoogleMapControl.CAMERA_ZOOM,
      minZoom: GoogleMapControl.CAMERA_MIN_ZOOM,
      maxZoom: GoogleMapControl.CAMERA_MAX_ZOOM,
    });
    this.m_map = map;
    this.m_camera = new GoogleCamera(map);
    this.m_uiManager?.on(UIEvents.DO_RESIZE, this.m_onResize);
  }

  private equip(): void {
    const map = this.m_map!;
    this.initStreetView();
    this.initLayers(map);
    this.initTypes(map);
    // What is found has to be shown.
    this.ui('searchControl')?.setVisible(true);
  }

  private getStreetView(): IStreetView | undefined {
    return this.m_map?.getStreetView?.();
  }

  private initStreetView(): void {
    const button = this.ui('streetViewCloseButton');
    button?.on('vclick', () => this.setStreetViewVisible(false));
    this.addCBStreetViewVisibleChanged(() => {
      const isVisible = this.getStreetViewVisible();
      button?.setVisible(isVisible);
      // The page has buttons above the map too.
      this.getParentPage()?.get$Dom().attr('data-street-view', `${isVisible}`);
    });
  }

  private initLayers(map: IGeoMap): void {
    const button = this.getTrafficButton();
    if (button && map.createTrafficLayer) {
      const traffic = new TrafficLayer();
      traffic.setParams({ id: 'traffic', map, visible: button.getPressed() });
      button.on('vclick', () => traffic.setVisible(button.getPressed()));
      this.m_layerManager.addLayer(traffic);
      this.m_trafficLayer = traffic;
    }
    this.m_markerLayer = create(MarkerLayer, { id: 'markers' });
    this.m_markerLayer.setParams({ map });
    this.m_layerManager.addLayer(this.m_markerLayer);
  }

  private initTypes(map: IGeoMap): void {
    const manager = new MapTypeManager(map);
    this.m_mapTypeManager = manager;
    for (const id of GoogleMapControl.GOOGLE_MAP_TYPES) manager.register(id);
    WatchHelper.addWatch('setSelected', manager, () => this.onTypeSelected());
    this.ui('googleMapTypeSwitcherButton')?.setVisible(manager.getMapTypes().getLength() > 1);
    this.getParentPage()?.ui<GoogleMapTypeSwitcher>('googleMapTypeSwitcher')?.setMapTypeManager(manager);
  }

  /** Not before somebody loads the map: its tiles are those of where he moves it. */
  private selectType(manager: MapTypeManager): void {
    manager.setSelected(appDomain.app.getLocalStorage().getItem(TYPE_KEY));
    // An earlier version, or another map provider, may have left a type that is not there.
    if (!manager.getSelected()) manager.setSelected(manager.getMapTypes().getItemAt(0)?.getId());
  }

  private onTypeSelected(): void {
    const id = this.m_mapTypeManager!.getSelected()?.getId();
    const storage = appDomain.app.getLocalStorage();
    // To write takes a slow phone a while, and mostly it is the type of the last time.
    if (storage.getItem(TYPE_KEY) !== id) storage.setItem(TYPE_KEY, id ?? '');
    this.getTypesPopup()?.setVisible(false);
    // The open street map wants its source named.
    this.ui('mapDataTermsContainer')?.setVisible(id === MapTypes.OSM_ROADMAP);
    this.updateTrafficButton(TRAFFIC_TYPES.includes(id));
  }

  private updateTrafficButton(isAvailable: boolean): void {
    const button = this.getTrafficButton();
    const isShown = isAvailable && Boolean(this.m_trafficLayer);
    button?.setVisible(isShown);
    if (isShown) return;
    button?.setPressed(false);
    this.m_trafficLayer?.setVisible(false);
  }

  private getTrafficButton(): Button | undefined {
    return this.ui<Button>('trafficButton');
  }

  /** It lies on the page, so that it can cover more than the map. */
  private getTypesPopup(): Popup | undefined {
    return this.getParentPage()?.ui<Popup>('googleTypeSwitcherPopupAtMap');
  }
}

export type IGoogleMapControl = GoogleMapControl;
