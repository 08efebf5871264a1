import { Deferred, type Outcome, resolved, when } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { Consts } from '#core/consts/Consts';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import type { GeoBounds, IGeoObject, LatLng } from './IGeoObject';
import type { IGoogleCamera } from './IGoogleCamera';
import type { IGeoMap } from './maps/IGeoMap';

/** So many degrees around its middle are shown of any route: that of a parked vehicle is a single place. */
const MIN_MARGIN = 0.001;

/** What a camera asks of its map. */
interface CameraMap
  extends Pick<IGeoMap, 'getBounds' | 'getCenter' | 'getZoom' | 'fitBounds' | 'setCenter' | 'setZoom'> {
  on(event: string, listener: () => void): unknown;
}

/** Moves one map, and keeps an object in its view until the user looks elsewhere. */
export class GoogleCamera extends Observable implements IGoogleCamera {
  static {
    Classes.createClass(GoogleCamera, 'core.geo.GoogleCamera');
  }

  static readonly CAMERA_FIT_ZOOM: number = 15;

  static {
    Consts.copyTo(GoogleCamera);
  }

  private m_watchObj: IGeoObject | null = null;
  /** Resolved while the map stands still. */
  private m_dfdIdleMap = new Deferred<[]>().resolve();
  /** Resolved as soon as the followed object has a position. */
  private m_dfdWatchObjHasPos?: Deferred<[]>;
  /** Where the followed object was when the map last stood still. */
  private m_lastIdleWatchObjPos: GeoPoint | null = null;
  /** What is to be seen as a whole, however large the map becomes, until somebody looks elsewhere. */
  private m_shownBounds?: GeoBounds;

  constructor(private readonly m_map: CameraMap) {
    super();
    const onMoveStart = () => {
      this.m_lastIdleWatchObjPos = null;
      this.m_shownBounds = undefined;
      this.setIdleMap(false);
    };
    m_map.on('dragstart', onMoveStart);
    m_map.on('zoom_changed', onMoveStart);
    m_map.on('idle', () => this.setIdleMap(true));
    m_map.on('resize', () => this.m_shownBounds && this.fit(this.m_shownBounds));
  }

  watchObject(
    object: IGeoObject | null,
    center = false,
    fitBounds = false,
    zoom?: true | number,
  ): Outcome<[]> | undefined {
    if (object !== this.m_watchObj) {
      this.m_dfdWatchObjHasPos = new Deferred();
      this.clearWatch();
      this.m_watchObj = object;
      if (!object) return undefined;
      WatchHelper.addWatch('setPos', object, this.m_onSetPos);
      if (object.isHasPos()) this.m_dfdWatchObjHasPos.resolve();
    }
    const hasPos = this.m_dfdWatchObjHasPos;
    if (center) hasPos?.done(() => this.showCenterObject());
    if (fitBounds && object) hasPos?.done(() => this.fitObject(object, zoom));
    return hasPos?.promise();
  }

  clearWatch(trigger = false): void {
    this.m_lastIdleWatchObjPos = null;
    if (!this.m_watchObj) return;
    WatchHelper.removeWatch('setPos', this.m_watchObj, this.m_onSetPos);
    this.m_watchObj = null;
    if (trigger) this.trigger('clearWatch');
  }

  showCenterObject(): void {
    when(this.m_dfdWatchObjHasPos ?? resolved(), this.m_dfdIdleMap).done(() => this._showCenterObject());
  }

  fitObject(object: IGeoObject, zoom?: true | number): void {
    const [pos, bounds] = [object.getPos(), object.getBounds()];
    if (pos?.isValid()) this.setCenter(pos.lat, pos.lng);
    if (bounds) this.fit(bounds);
    else if (zoom === true) this.setZoom(GoogleCamera.CAMERA_FIT_ZOOM);
    else if (zoom && this.getZoom() < zoom) this.setZoom(zoom);
  }

  fitBounds(southWest: LatLng, northEast: LatLng): void {
    this.fit({ southWest, northEast });
  }

  getCenter(): GeoPoint {
    const { lat, lng } = this.m_map.getCenter();
    return new GeoPoint(lng, lat);
  }

  setCenter(lat: number, lng: number): void {
    this.m_shownBounds = undefined;
    this.m_map.setCenter({ lat, lng });
  }

  getZoom(): number {
    return this.m_map.getZoom();
  }

  setZoom(zoom: number): void {
    this.m_shownBounds = undefined;
    this.m_map.setZoom(zoom);
  }

  showRoute(routeView: { getBounds(): GeoBounds | null }, defaultZoom?: number): void {
    const bounds = routeView.getBounds();
    if (bounds) this.fit(widen(bounds));
    else if (defaultZoom) this.setZoom(defaultZoom);
  }

  setIdleMap(isIdle: boolean): void {
    if (isIdle === this.getIsIdle()) return;
    if (!isIdle) {
      this.m_dfdIdleMap = new Deferred();
      return;
    }
    this.rememberPos();
    this.m_dfdIdleMap.resolve();
    this.checkBounds(true);
  }

  /**
   * Moves the view along with the followed object. One that is out of view is centred; if it is because the
   * user has moved the map, he no longer wants to follow it.
   */
  checkBounds(userMovedMap: boolean): void {
    const bounds = this.m_map.getBounds();
    const [last, pos] = [this.m_lastIdleWatchObjPos, this.m_watchObj?.getPos()];
    if (!bounds || !last?.isValid() || !pos?.isValid()) return;
    if (bounds.contains(last)) {
      const { lat, lng } = this.m_map.getCenter();
      this.setCenter(lat + pos.lat - last.lat, lng + pos.lng - last.lng);
    } else if (userMovedMap) this.clearWatch(true);
    else this.setCenter(pos.lat, pos.lng);
  }

  private readonly m_onSetPos = () => {
    this.m_dfdWatchObjHasPos?.resolve();
    if (!this.getIsIdle()) return;
    this.checkBounds(false);
    this.rememberPos();
  };

  private getIsIdle(): boolean {
    return this.m_dfdIdleMap.state() === 'resolved';
  }

  private _showCenterObject(): void {
    const [pos, bounds] = [this.m_watchObj?.getPos(), this.m_watchObj?.getBounds()];
    if (pos?.isValid()) this.setCenter(pos.lat, pos.lng);
    if (bounds) this.fit(bounds);
    if (pos || bounds) this.rememberPos();
  }

  private rememberPos(): void {
    this.m_lastIdleWatchObjPos = this.m_watchObj?.isHasPos() ? this.m_watchObj.getPos() : null;
  }

  private fit(bounds: GeoBounds): void {
    // A map without a size would take them for the whole world.
    if (this.m_map.getBounds()) this.m_map.fitBounds(bounds);
    this.m_shownBounds = bounds;
  }
}

function widen({ southWest, northEast }: GeoBounds): GeoBounds {
  const [lat, lng] = [(southWest.lat + northEast.lat) / 2, (southWest.lng + northEast.lng) / 2];
  return {
    southWest: {
      lat: Math.min(southWest.lat, lat - MIN_MARGIN),
      lng: Math.min(southWest.lng, lng - MIN_MARGIN),
    },
    northEast: {
      lat: Math.max(northEast.lat, lat + MIN_MARGIN),
      lng: Math.max(northEast.lng, lng + MIN_MARGIN),
    },
  };
}
