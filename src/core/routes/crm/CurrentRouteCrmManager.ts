import { CurrentRouteManager } from '#core/routes/CurrentRouteManager';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { ICurrentRouteCrmManager } from './ICurrentRouteCrmManager';
import { RouteCrm } from './RouteCrm';

/** The live routes of trackers that are known by their IMEIs only. */
export class CurrentRouteCrmManager extends CurrentRouteManager implements ICurrentRouteCrmManager {
  static {
    Classes.createClass(CurrentRouteCrmManager, 'core.routes.crm.CurrentRouteCrmManager');
  }

  protected override makeRoute(tracker: ITracker): RouteCrm {
    const imei = tracker.getImei();
    return new RouteCrm(imei, imei, { isStopAndParkingEnabled: this.m_isStopAndParkingEnabled });
  }
}
