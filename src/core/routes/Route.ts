import { Observable } from '#core/base/Observable';
import type { OrderStatus } from '#core/server/OrderStatus';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { toList } from '#core/utils/toList';
import { RouteEvent } from './events/RouteEvent';
import type { IRoute, RouteEntry } from './IRoute';
import type { IRoutePoint, RoutePointEntry } from './IRoutePoint';
import { RoutePoint } from './RoutePoint';
import { RoutePointState } from './RoutePointState';
import type { RouteStatus } from './RouteStatus';

const { MOVEMENT, STOP_BEGIN, PARKING_BEGIN, stateIsStopOrParking } = RoutePointState;
const BEGINNINGS: readonly number[] = [MOVEMENT, STOP_BEGIN, PARKING_BEGIN];

export interface RouteOptions {
  /** Whether the route's manager wants stops and parkings marked. */
  isStopAndParkingEnabled?: boolean;
}

/** The way of one tracker: its points in the order of time. Watch `setPoints` and `addPoints` to follow it. */
export class Route extends Observable implements IRoute {
  static {
    Classes.createClass(Route, 'core.routes.Route');
  }

  static readonly ROUTE_POINTS_ADDED = 0x1;
  static readonly ROUTE_POINTS_UPDATED = 0x2;

  data: Record<string, unknown> = {};
  protected m_points: IRoutePoint[] = [];
  protected m_status?: RouteStatus | OrderStatus;
  protected m_name?: string;
  protected m_startInterval = 0;
  protected m_endInterval = 0;
  protected m_shrinkStartInterval = 0;
  protected m_shrinkEndInterval = 0;
  protected m_totalDist = 0;
  protected m_isStopAndParkingEnabled = true;

  constructor(
    protected readonly m_id?: string | number,
    protected readonly m_tracker?: ITracker,
    options?: RouteOptions,
  ) {
    super();
    Classes.addMembers(this, options);
  }

  getId(): string | number | undefined {
    return this.m_id;
  }

  getImei(): string | undefined {
    return this.m_tracker?.getImei();
  }

  getTracker(): ITracker | undefined {
    return this.m_tracker;
  }

  getStatus(): RouteStatus | OrderStatus | undefined {
    return this.m_status;
  }

  setStatus(status: RouteStatus | OrderStatus): void {
    this.m_status = status;
    this.trigger(RouteEvent.ROUTE_STATUS_CHANGED);
  }

  getName(): string | undefined {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }

  getTotalDist(): number {
    return this.m_totalDist;
  }

  getPoints(): IRoutePoint[] {
    return this.m_points;
  }

  setPoints(points: IRoutePoint[]): void {
    this.m_points = points;
    this.updateInterval();
  }

  addPoints(points: IRoutePoint[]): { added: boolean; updated: boolean } {
    let flags = 0;
    for (const point of points) flags |= this.merge(point);
    this.updateInterval();
    return {
      added: Boolean(flags & Route.ROUTE_POINTS_ADDED),
      updated: Boolean(flags & Route.ROUTE_POINTS_UPDATED),
    };
  }

  getLastPoint(): IRoutePoint | undefined {
    return this.m_points.at(-1);
  }

  getBeginStatePoint(): IRoutePoint | undefined {
    return this.m_points.findLast(({ state }) => BEGINNINGS.includes(state));
  }

  getStartInterval(): number {
    return this.m_shrinkStartInterval || this.m_startInterval;
  }

  getEndInterval(): number {
    return this.m_shrinkEndInterval || this.m_endInterval;
  }

  measureInterval(start: number, end: number): void {
    this.m_startInterval = start;
    this.m_endInterval = end;
  }

  shrinkInterval(start: number, end: number): void {
    this.m_shrinkStartInterval = start;
    this.m_shrinkEndInterval = end;
    this.cutPoints();
  }

  loadFromData(entry: RouteEntry): void {
    const points = readPoints(entry);
    this.loadMileage(entry);
    this.setPoints(points);
  }

  updateFromData(entry: RouteEntry): boolean {
    const points = readPoints(entry, this.getLastPoint());
    if (!points.length) return false;
    this.loadMileage(entry);
    this.addPoints(points);
    return true;
  }

  clear(): void {
    this.m_points = [];
    this.measureInterval(0, 0);
    this.m_shrinkStartInterval = 0;
    this.m_shrinkEndInterval = 0;
    this.m_status = undefined;
  }

  /** Puts a point in its place in time; the search starts at the end, where live points belong. */
  private merge(point: IRoutePoint): number {
    const previous = this.m_points.findLastIndex(({ gpsTime }) => gpsTime <= point.gpsTime);
    if (this.m_points[previous]?.gpsTime === point.gpsTime) {
      this.m_points[previous] = point;
      return Route.ROUTE_POINTS_UPDATED;
    }
    this.m_points.splice(previous + 1, 0, point);
    return this.getLastPoint() === point ? Route.ROUTE_POINTS_ADDED : Route.ROUTE_POINTS_UPDATED;
  }

  private updateInterval(): void {
    const last = this.getLastPoint();
    if (!last) return;
    this.measureInterval(this.m_points[0].gpsTime * 1000, last.gpsTime * 1000);
    this.cutPoints();
  }

  private cutPoints(): void {
    let points = this.m_points;
    if (this.m_shrinkStartInterval) points = cutStart(points, this.m_shrinkStartInterval / 1000);
    if (this.m_shrinkEndInterval) points = cutEnd(points, this.m_shrinkEndInterval / 1000);
    if (points.length < this.m_points.length) this.setPoints(points);
  }

  private loadMileage({ mileage }: RouteEntry): void {
    const kilometres = Number.parseFloat(String(mileage));
    if (!Number.isNaN(kilometres)) this.m_totalDist = kilometres * 1000;
  }
}

const readTime = ({ pt }: RoutePointEntry): number => Number(pt?.time?.gps_time) || 0;

/** The points of an entry that can stand on a route, however the service has ordered them. */
function readPoints({ p }: RouteEntry, lastPoint?: IRoutePoint): IRoutePoint[] {
  const points: IRoutePoint[] = [];
  for (const entry of [...toList(p)].sort((a, b) => readTime(a) - readTime(b))) {
    const point = new RoutePoint();
    point.loadFromData(entry, points.at(-1) ?? lastPoint);
    if (point.isPlaced()) points.push(point);
  }
  return points;
}

/** The points from a time on, in seconds. A stop that lasts at that time begins there. */
function cutStart(points: IRoutePoint[], time: number): IRoutePoint[] {
  const first = points.findIndex(({ gpsTime }) => gpsTime >= time);
  const previous = points[first - 1];
  if (!previous) return points;
  if (!stateIsStopOrParking(previous.state)) return points.slice(first);
  previous.gpsTime = time;
  return points.slice(first - 1);
}

/** The points up to a time, in seconds. A stop that lasts at that time ends there. */
function cutEnd(points: IRoutePoint[], time: number): IRoutePoint[] {
  const last = points.findLastIndex(({ gpsTime }) => gpsTime <= time);
  const next = points[last + 1];
  if (last < 0 || !next || !stateIsStopOrParking(next.state)) return points.slice(0, last + 1);
  next.gpsTime = time;
  return points.slice(0, last + 2);
}
