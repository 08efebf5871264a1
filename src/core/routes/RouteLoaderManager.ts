import type { IUpdatable } from '#core/base/IUpdatable';
import { Consts } from '#core/consts/Consts';
import { Log } from '#core/debug/Log';
import { hvTrans } from '#core/net/hvTrans';
import { urls } from '#core/net/urls';
import { OrderStatus } from '#core/server/OrderStatus';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import type { IUser } from '#core/user/IUser';
import { type Listed, toList } from '#core/utils/toList';
import type { IRoute } from './IRoute';
import type { IRouteLoaderManager } from './IRouteLoaderManager';
import { RouteLoader } from './RouteLoader';

interface OrdersReply {
  route?: Listed<{ rid: string | number; status: OrderStatus }>;
}

/** Asks the routes service how far it is with the orders, as long as there are any. */
export class RouteLoaderManager implements IRouteLoaderManager, IUpdatable {
  static {
    Classes.createClass(RouteLoaderManager, 'core.routes.RouteLoaderManager');
  }

  static readonly ROUTE_LIST_UPDATE_INTERVAL_ACTIVE: number = 5000;

  static {
    Consts.copyTo(RouteLoaderManager);
  }

  /** Those whose routes are neither loaded nor lost. */
  private m_createdLoaders: RouteLoader[] = [];
  /** Those whose orders the service has accepted. */
  private readonly m_loaders = new Set<RouteLoader>();
  /** Those that a list of orders was expected to name. */
  private readonly m_checked = new WeakSet<RouteLoader>();
  /** Milliseconds until the next list is asked for. */
  private m_timer = 0;
  /** On a slow connection the questions would queue up, and the route itself behind them. */
  private m_isAsking = false;

  constructor(private readonly m_user: IUser) {}

  /** Forgets all orders. */
  release(): void {
    for (const loader of this.m_createdLoaders.splice(0)) this.leave(loader);
  }

  createLoader(route: IRoute): RouteLoader {
    const loader = new RouteLoader(route, this.m_user.getSessionId());
    loader.on('waitingProgress', () => {
      this.m_loaders.add(loader);
      this.checkUpdate();
    });
    loader.on('cancelProgress', () => this.leave(loader));
    this.m_createdLoaders.push(loader);
    loader.checkLoaded().always(() => {
      this.m_createdLoaders = this.m_createdLoaders.filter((one) => one !== loader);
      this.leave(loader);
    });
    return loader;
  }

  getLoader(route: IRoute): RouteLoader | undefined {
    return this.m_createdLoaders.find((loader) => loader.getRoute() === route);
  }

  update(milliseconds: number): void {
    this.m_timer -= milliseconds;
    if (this.m_timer > 0 || this.m_isAsking) return;
    this.loadList();
    this.checkUpdate();
  }

  private leave(loader: RouteLoader): void {
    loader.off();
    this.m_loaders.delete(loader);
    this.checkUpdate();
  }

  private checkUpdate(): void {
    if (!this.m_loaders.size) {
      System.unRegister(this);
      return;
    }
    if (this.m_timer <= 0) this.m_timer = RouteLoaderManager.ROUTE_LIST_UPDATE_INTERVAL_ACTIVE;
    System.register(this);
  }

  private loadList(): void {
    const asked = [...this.m_loaders];
    this.m_isAsking = true;
    hvTrans<OrdersReply>(urls.ROUTES_URL, 'gr_get_list', this.m_user.getSessionId())
      .always(() => {
        this.m_isAsking = false;
      })
      .done(({ route }) => {
        const orders = new Map(toList(route).map(({ rid, status }) => [String(rid), status]));
        for (const loader of asked) this.updateProgress(loader, orders.get(loader.getId()!));
      })
      .fail(() => {
        Log.error('RouteLoaderManager onGetListError');
        for (const loader of this.m_loaders) loader.updateProgress({ orderStatus: OrderStatus.FAILED });
      });
  }

  /** An order that is missing in its first list may be too new for it. Later the service has lost it. */
  private updateProgress(loader: RouteLoader, status?: OrderStatus): void {
    const isLost = !status && this.m_checked.has(loader);
    this.m_checked.add(loader);
    if (status || isLost) loader.updateProgress({ orderStatus: status ?? OrderStatus.FAILED });
  }
}
