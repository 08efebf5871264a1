import type { Outcome } from '#core/base/Deferred';
import { SharedLoad } from '#core/base/SharedLoad';
import { BaiduCamera } from '#core/geo/BaiduCamera';
import type { BaiduApi, BaiduMarker } from '#core/geo/maps/baidu/BaiduApi';
import { BaiduMap, type BaiduMarkerOptions } from '#core/geo/maps/baidu/BaiduMap';
import { bdToWGS, type Place, wgsToBD } from '#core/geo/maps/baidu/datum';
import { loadBaiduApi } from '#core/geo/maps/baidu/loadBaiduApi';
import type { LatLng } from '#core/geo/maps/IGeoMap';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';

/** A map of the second provider. It has all that other maps are asked for, but neither layers nor routes. */
export class BaiduMapControl extends BaseUIControl {
  static {
    Classes.createClass(BaiduMapControl, 'core.ui.BaiduMapControl');
  }

  static readonly CAMERA_DEFAULT_LNG = 116.3945732;
  static readonly CAMERA_DEFAULT_LAT = 39.8986768;
  static readonly CAMERA_ZOOM = 15;
  static readonly CAMERA_MIN_ZOOM = 2;
  static readonly CAMERA_MAX_ZOOM = 20;

  private readonly m_load = new SharedLoad(() => loadBaiduApi().then((api) => this.build(api)));
  private m_map?: BaiduMap;
  private m_camera?: BaiduCamera;
  private readonly m_onResize = () => this.invalidateSize();

  override remove(): void {
    this.m_uiManager?.off(UIEvents.DO_RESIZE, this.m_onResize);
    super.remove();
  }

  /** There is none before the map is loaded. */
  getCamera(): BaiduCamera | undefined {
    return this.m_camera;
  }

  getMap(): BaiduMap | undefined {
    return this.m_map;
  }

  getStreetViewVisible(): boolean {
    return false;
  }

  setStreetViewVisible(): void {}
  addCBStreetViewVisibleChanged(): void {}
  removeCBStreetViewVisibleChanged(): void {}
  getRouteView(): void {}
  getMapTypeManager(): void {}
  getLayerManager(): void {}
  getMarkerLayer(): void {}

  createMarker(options: BaiduMarkerOptions): BaiduMarker {
    return this.m_map!.createMarker(options);
  }

  checkLoaded(): Outcome<[], []> {
    return this.m_load.check();
  }

  /** Loads and builds the map unless it stands. After a failure the next call tries again, with a new outcome. */
  load(): Outcome<[], []> {
    return this.m_load.load();
  }

  showRoute(): void {}
  removeRoute(): void {}
  watchRoute(): void {}
  removeWatchedRoute(): void {}

  invalidateSize(): void {
    this.m_map?.resize();
  }

  bdToWGS(place: Place): LatLng {
    return bdToWGS(place);
  }

  wgsToBD(place: Place): LatLng {
    return wgsToBD(place);
  }

  private build(api: BaiduApi): void {
    const $container = this.jq('mapContainer');
    // A finger on the map moves nothing else.
    $container.on('mousedown touchstart', (event) => event.stopPropagation());
    const { center, zoom } = $container.dataset();
    const { CAMERA_DEFAULT_LAT: lat, CAMERA_DEFAULT_LNG: lng } = BaiduMapControl;
    this.m_map = new BaiduMap(api, $container[0], {
      center: center ? (JSON.parse(center) as LatLng) : { lat, lng },
      zoom: Number(zoom) || BaiduMapControl.CAMERA_ZOOM,
      minZoom: BaiduMapControl.CAMERA_MIN_ZOOM,
      maxZoom: BaiduMapControl.CAMERA_MAX_ZOOM,
    });
    this.m_camera = new BaiduCamera(this.m_map);
    this.m_uiManager?.on(UIEvents.DO_RESIZE, this.m_onResize);
  }
}

export type IBaiduMapControl = BaiduMapControl;
