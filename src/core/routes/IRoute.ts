import type { Observable } from '#core/base/Observable';
import type { OrderStatus } from '#core/server/OrderStatus';
import type { ITracker } from '#core/trackers/ITracker';
import type { Listed } from '#core/utils/toList';
import type { IRoutePoint, RoutePointEntry } from './IRoutePoint';
import type { RouteStatus } from './RouteStatus';

/** One tracker in a reply of the routes service. */
export interface RouteEntry {
  imei: string;
  /** In kilometres. */
  mileage?: string | number;
  p?: Listed<RoutePointEntry>;
}

/** The way of one tracker: its points in the order of time. Fires the events of `RouteEvent`. */
export interface IRoute extends Observable {
  /** What the route's users keep with it. */
  data: Record<string, unknown>;
  getId(): string | number | undefined;
  getImei(): string | undefined;
  /** A trip's route has none. */
  getTracker(): ITracker | undefined;
  getPoints(): IRoutePoint[];
  setPoints(points: IRoutePoint[]): void;
  /** Merges points by their times. `added`: some are new at the end; `updated`: others have changed. */
  addPoints(points: IRoutePoint[]): { added: boolean; updated: boolean };
  getLastPoint(): IRoutePoint | undefined;
  /** Where the present movement, stop or parking began. */
  getBeginStatePoint(): IRoutePoint | undefined;
  /** The period in milliseconds since 1970. */
  getStartInterval(): number;
  getEndInterval(): number;
  measureInterval(start: number, end: number): void;
  /** Cuts the route to a period; 0 leaves that end open. */
  shrinkInterval(start: number, end: number): void;
  /** A live route has the status of an order that is done. */
  getStatus(): RouteStatus | OrderStatus | undefined;
  setStatus(status: RouteStatus | OrderStatus): void;
  getName(): string | undefined;
  setName(name: string): void;
  /** In metres. */
  getTotalDist(): number;
  loadFromData(entry: RouteEntry): void;
  /** Merges the entry's points; answers whether there were any. */
  updateFromData(entry: RouteEntry): boolean;
  clear(): void;
}
