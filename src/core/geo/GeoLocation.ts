import { CallbackList } from '#core/base/CallbackList';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { Classes } from '#core/system/Classes';
import { GeoUtils } from '#core/utils/GeoUtils';
import { type DeviceFix, getGeolocation } from '#platform/position';
import { GeoLocationPoint } from './GeoLocationPoint';
import type { IGeoLocation, PositionErrorListener, PositionListener } from './IGeoLocation';
import type { IGeoLocationPoint } from './IGeoLocationPoint';

type FixListener = (fix: DeviceFix) => void;

/** From metres in a second. */
const KM_H = 3.6;

/** The phone's own position. Everybody who follows it shares one watch of the device. */
export class GeoLocation implements IGeoLocation {
  static {
    Classes.createClass(GeoLocation, 'core.geo.GeoLocation');
  }

  static readonly NAVIGATOR_OPTIONS: PositionOptions = { enableHighAccuracy: false };

  static {
    Consts.copyTo(GeoLocation);
  }

  protected m_navigatorOptions: PositionOptions = {};
  private m_cbWatchSuccess = new CallbackList<Parameters<PositionListener>>();
  private m_cbWatchFail = new CallbackList<Parameters<PositionErrorListener>>();
  private m_cbWatchLength = 0;
  private m_watchId?: number;
  /** The last fix of the present watch, from which a speed can be told. */
  private m_prevPosition?: IGeoLocationPoint;

  construct(options?: PositionOptions): void {
    this.m_navigatorOptions = { ...GeoLocation.NAVIGATOR_OPTIONS, ...options };
  }

  getCurrentPosition(options?: PositionOptions): Outcome<[IGeoLocationPoint], [GeolocationPositionError]> {
    const found = new Deferred<[IGeoLocationPoint], [GeolocationPositionError]>();
    this.navigatorGetCurrentPosition(
      (fix) => found.resolve(toPoint(fix)),
      (error) => found.reject(error),
      { ...options, ...this.m_navigatorOptions },
    );
    return found.promise();
  }

  addCBWatchPosition(success: PositionListener, fail?: PositionErrorListener): void {
    this.m_cbWatchLength++;
    this.m_cbWatchSuccess.add(success);
    if (fail) this.m_cbWatchFail.add(fail);
    this.m_watchId ??= this.navigatorWatchPosition(
      (fix) => this.onWatchSuccess(fix),
      (error) => this.m_cbWatchFail.fire(error),
      this.m_navigatorOptions,
    );
  }

  removeCBWatchPosition(success: PositionListener, fail?: PositionErrorListener): void {
    this.m_cbWatchLength--;
    this.m_cbWatchSuccess.remove(success);
    if (fail) this.m_cbWatchFail.remove(fail);
    if (this.m_cbWatchLength <= 0) this.release();
  }

  release(): void {
    if (this.m_watchId !== undefined) this.navigatorClearWatch(this.m_watchId);
    this.m_watchId = undefined;
    this.m_prevPosition = undefined;
    this.m_cbWatchLength = 0;
    this.m_cbWatchSuccess = new CallbackList();
    this.m_cbWatchFail = new CallbackList();
  }

  protected navigatorGetCurrentPosition(
    success: FixListener,
    fail: PositionErrorListener,
    options: PositionOptions,
  ): void {
    getGeolocation().getCurrentPosition(success, fail, options);
  }

  /** The device's watch may let one wait for its first fix. */
  protected navigatorWatchPosition(
    success: FixListener,
    fail: PositionErrorListener,
    options: PositionOptions,
  ): number {
    this.navigatorGetCurrentPosition(success, fail, options);
    return getGeolocation().watchPosition(success, fail, options);
  }

  protected navigatorClearWatch(id: number): void {
    getGeolocation().clearWatch(id);
  }

  private onWatchSuccess(fix: DeviceFix): void {
    if (!this.m_cbWatchLength) return;
    const point = toPoint(fix, this.m_prevPosition);
    this.m_prevPosition = point;
    this.m_cbWatchSuccess.fire(point);
  }
}

/** A device that can't tell its speed has moved on from the previous fix. */
function toPoint({ coords, timestamp }: DeviceFix, previous?: IGeoLocationPoint): IGeoLocationPoint {
  const point = new GeoLocationPoint();
  const [lat, lng] = [coords.latitude.toFixed(5), coords.longitude.toFixed(5)];
  const speed = coords.speed ?? undefined;
  point.loadFromJson({ lat, lng, accuracy: coords.accuracy, timestamp, speed: speed && speed * KM_H });
  const seconds = previous ? (timestamp - previous.timestamp!) / 1000 : 0;
  if (speed === undefined && seconds > 0) {
    const metres = GeoUtils.getDist(Number(previous!.lng), Number(previous!.lat), Number(lng), Number(lat));
    point.speed = (metres / seconds) * KM_H;
  }
  return point;
}
