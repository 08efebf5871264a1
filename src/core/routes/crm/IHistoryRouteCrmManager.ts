import type { IHistoryRouteManager } from '#core/routes/IHistoryRouteManager';
import type { IRouteCrm } from './IRouteCrm';

/** The routes of past periods of trackers that are known by their IMEIs only. */
export interface IHistoryRouteCrmManager extends Omit<IHistoryRouteManager, 'createRoute'> {
  createRoute(imei: string, trackerName: string): IRouteCrm;
}
