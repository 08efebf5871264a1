import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { AwaitedManager } from '#core/user/AwaitedManager';
import type { IUser } from '#core/user/IUser';
import type { IRoute } from './IRoute';
import type { IRouteManager } from './IRouteManager';

/** What the managers of live and of past routes share: the user's routes, and whom they work with. */
export abstract class BaseRouteManager extends AwaitedManager implements IRouteManager {
  static {
    Classes.createClass(BaseRouteManager, 'core.routes.BaseRouteManager');
  }

  protected readonly m_routes = new HashTableCollection<IRoute>();
  protected m_user?: IUser;
  protected m_trackerManager?: ITrackerManager;
  protected m_isStopAndParkingEnabled = true;

  override setParams({ user, trackerManager }: Parameters<IRouteManager['setParams']>[0]): void {
    this.m_user = user ?? this.m_user;
    this.m_trackerManager = trackerManager ?? this.m_trackerManager;
    if (this.m_user && this.m_trackerManager) this.m_dfdCreated.resolve();
  }

  getRoutes(): HashTableCollection<IRoute> {
    return this.m_routes;
  }

  getTrackerManager(): ITrackerManager {
    return this.m_trackerManager!;
  }

  getIsStopAndParkingEnabled(): boolean {
    return this.m_isStopAndParkingEnabled;
  }

  setIsStopAndParkingEnabled(enabled: boolean): void {
    this.m_isStopAndParkingEnabled = enabled;
  }
}
