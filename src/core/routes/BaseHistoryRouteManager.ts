import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { BaseRouteManager } from './BaseRouteManager';
import type { IRoute } from './IRoute';
import type { IRouteLoader } from './IRouteLoader';
import type { RouteOptions } from './Route';
import { RouteLoaderManager } from './RouteLoaderManager';

/** Orders routes of past periods, whatever is known of their trackers. Each stays until it is deleted. */
export abstract class BaseHistoryRouteManager extends BaseRouteManager {
  static {
    Classes.createClass(BaseHistoryRouteManager, 'core.routes.BaseHistoryRouteManager');
  }

  /** It is there as soon as the manager knows the user. */
  private m_loaderManager!: RouteLoaderManager;
  private m_routeIdGenerator = 0;

  constructor() {
    super();
    this.m_dfdCreated.done(() => {
      this.m_loaderManager = new RouteLoaderManager(this.m_user!);
    });
  }

  override release(): void {
    super.release();
    this.m_loaderManager.release();
  }

  loadRoute(route: IRoute): Outcome<[IRouteLoader], [IRouteLoader]> {
    return this.m_loaderManager.createLoader(route).start();
  }

  deleteRoute(route: IRoute): void {
    this.m_loaderManager.getLoader(route)?.cancel();
    this.m_routes.removeItem(route.getId()!);
  }

  /** Adds a route without a period, which whoever asks for it sets. */
  protected addRoute<R extends IRoute>(name: string, make: (id: number, options: RouteOptions) => R): R {
    const id = ++this.m_routeIdGenerator;
    const route = make(id, { isStopAndParkingEnabled: this.m_isStopAndParkingEnabled });
    route.setName(name);
    this.m_routes.addItem(id, route);
    return route;
  }
}
