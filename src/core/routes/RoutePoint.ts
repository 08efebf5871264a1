import { readCoordinate } from '#core/geo/readCoordinate';
import { Classes } from '#core/system/Classes';
import type { IRoutePoint, RoutePointEntry, TripPositionEntry } from './IRoutePoint';
import { RoutePointState } from './RoutePointState';

const { STOP_BEGIN, STOP, STOP_END, PARKING_BEGIN, PARKING, PARKING_END } = RoutePointState;
const BEGINNINGS: readonly number[] = [STOP_BEGIN, PARKING_BEGIN];
const CONTINUATIONS: readonly number[] = [STOP, STOP_END, PARKING, PARKING_END];

const toInteger = (value: unknown): number => Number.parseInt(String(value), 10);
const toReal = (value: unknown): number => Number.parseFloat(String(value));

/** One position that a tracker has reported, with what the vehicle was doing there. */
export class RoutePoint implements IRoutePoint {
  static {
    Classes.createClass(RoutePoint, 'core.routes.RoutePoint');
  }

  alarmState = 0;
  gpsTime = 0;
  state = 0;
  satsGps = 0;
  satsGlonass = 0;
  lat = 0;
  lng = 0;
  speed = 0;
  angle = 0;
  alt = 0;
  temperature: IRoutePoint['temperature'];
  admGps = 0;
  admGlonass = 0;
  admQuality?: string | number;
  startStatePoint?: IRoutePoint;

  getSats(): number {
    return this.satsGps + this.satsGlonass;
  }

  /** Whether the point has a time and a place, without which it can't stand on a route. */
  isPlaced(): boolean {
    return !Number.isNaN(this.gpsTime + this.lat + this.lng);
  }

  /** `lastPoint` is the one before this on the route. */
  loadFromData({ state, alarm, pt = {} }: RoutePointEntry, lastPoint?: IRoutePoint): void {
    const { time, gps = {}, sensor } = pt;
    this.loadPosition({ ...gps, alarm, altitude: gps.alt, gps_time: time?.gps_time });
    this.state = toInteger(state);
    this.admGps = toInteger(gps.admGps);
    this.admGlonass = toInteger(gps.admGlonass);
    this.admQuality = gps.admQuality;
    this.temperature = sensor?.sensor_temp === '' ? undefined : sensor?.sensor_temp;
    this.startStatePoint = this.findStartStatePoint(lastPoint);
  }

  /** A trip does not tell where the vehicle stood, so all of its points count as movement. */
  loadCrmPointFromData(entry: TripPositionEntry, lastPoint?: IRoutePoint): void {
    this.loadPosition(entry);
    this.startStatePoint = this.findStartStatePoint(lastPoint);
  }

  private loadPosition(entry: TripPositionEntry): void {
    this.alarmState = toInteger(entry.alarm || 0);
    this.gpsTime = toInteger(entry.gps_time);
    this.satsGps = toInteger(entry.sat);
    this.satsGlonass = toInteger(entry.numhalvernonass || 0);
    this.lng = readCoordinate(entry.lon, 180);
    this.lat = readCoordinate(entry.lat, 90);
    this.speed = toReal(entry.speed);
    this.angle = toReal(entry.angle);
    this.alt = toReal(entry.altitude);
  }

  private findStartStatePoint(lastPoint?: IRoutePoint): IRoutePoint | undefined {
    if (!lastPoint || !CONTINUATIONS.includes(this.state)) return undefined;
    return BEGINNINGS.includes(lastPoint.state) ? lastPoint : lastPoint.startStatePoint;
  }
}
