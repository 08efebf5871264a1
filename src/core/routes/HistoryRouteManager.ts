import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseHistoryRouteManager } from './BaseHistoryRouteManager';
import type { IHistoryRouteManager } from './IHistoryRouteManager';
import { Route } from './Route';

/** The routes of past periods that the user has asked for. */
export class HistoryRouteManager extends BaseHistoryRouteManager implements IHistoryRouteManager {
  static {
    Classes.createClass(HistoryRouteManager, 'core.routes.HistoryRouteManager');
  }

  createRoute(tracker: ITracker): Route {
    return this.addRoute(tracker.getName(), (id, options) => new Route(id, tracker, options));
  }
}
