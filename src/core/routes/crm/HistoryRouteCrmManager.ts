import { BaseHistoryRouteManager } from '#core/routes/BaseHistoryRouteManager';
import { Classes } from '#core/system/Classes';
import type { IHistoryRouteCrmManager } from './IHistoryRouteCrmManager';
import { RouteCrm } from './RouteCrm';

/** The routes of past periods of trackers that are known by their IMEIs only. */
export class HistoryRouteCrmManager extends BaseHistoryRouteManager implements IHistoryRouteCrmManager {
  static {
    Classes.createClass(HistoryRouteCrmManager, 'core.routes.crm.HistoryRouteCrmManager');
  }

  createRoute(imei: string, trackerName: string): RouteCrm {
    return this.addRoute(trackerName, (id, options) => new RouteCrm(id, imei, options));
  }
}
