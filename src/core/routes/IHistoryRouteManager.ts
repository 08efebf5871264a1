import type { Outcome } from '#core/base/Deferred';
import type { ITracker } from '#core/trackers/ITracker';
import type { IRoute } from './IRoute';
import type { IRouteLoader } from './IRouteLoader';
import type { IRouteManager } from './IRouteManager';

/** The routes of periods in the past that the user has asked for. */
export interface IHistoryRouteManager extends IRouteManager {
  createRoute(tracker: ITracker): IRoute;
  /** Orders the route's period from the server; resolved when its points are in. */
  loadRoute(route: IRoute): Outcome<[IRouteLoader], [IRouteLoader]>;
  deleteRoute(route: IRoute): void;
}
