import { type Outcome, resolved } from '#core/base/Deferred';
import type { IUpdatable } from '#core/base/IUpdatable';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import type { ItemCall } from '#core/collections/IWatchableCollectionView';
import { Consts } from '#core/consts/Consts';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Format } from '#core/server/Format';
import { OrderStatus } from '#core/server/OrderStatus';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import type { ITracker } from '#core/trackers/ITracker';
import { getTimeZone } from '#core/utils/calendar';
import { type Listed, toList } from '#core/utils/toList';
import { BaseRouteManager } from './BaseRouteManager';
import type { ICurrentRouteManager } from './ICurrentRouteManager';
import type { IRoute, RouteEntry } from './IRoute';
import { Route } from './Route';
import { RoutePointState } from './RoutePointState';

interface LiveReply {
  /** When the server was asked, in seconds. */
  reqtime?: string | number;
  tracker?: Listed<RouteEntry>;
}

type Answer = Outcome<unknown[], RequestFailure>;

/** Takes what the server has sent for one route. */
type Load = (route: IRoute, entry: RouteEntry) => void;

/** What tells that a tracker may be watched now, or no longer. */
const WATCH_CHANGES = ['setMonitoringEnabled', 'setMonitoringBlocked'] as const;

/**
 * The live routes of the account's trackers. While a screen watches a tracker, its route is kept up to date;
 * the tracker manager hears of each new point and moves the tracker.
 *
 * Two flags in a route's `data` tell what it was loaded with: `alreadyBeginnings` is where the vehicle was when
 * somebody began to watch it, `alreadyWatched` the whole way since it set off, which a followed line shows.
 */
export class CurrentRouteManager extends BaseRouteManager implements ICurrentRouteManager, IUpdatable {
  static {
    Classes.createClass(CurrentRouteManager, 'core.routes.CurrentRouteManager');
  }

  static readonly ROUTE_UPDATE_INTERVAL: number = 20_000;
  /** The server's number for an update that would reach too far back; it sends the latest points all the same. */
  static readonly ROUTE_ERROR_FAR_START_TIME: number = 700_000;

  static {
    Consts.copyTo(CurrentRouteManager);
  }

  protected override m_isStopAndParkingEnabled = false;
  /** Milliseconds until the routes are asked for; from 0 on nothing is due. */
  private m_timer = 0;
  /** The server's time up to which the routes are known, in seconds. */
  private m_nextTime = 0;
  private readonly m_onListChange = (): void => {
    this.restart();
    this.checkRoutesList();
  };
  private readonly m_onMonitoringChange = (): void => this.restart();
  private readonly m_onWatchChange = (calls: ItemCall<ITracker>[]): void => {
    for (const tracker of new Set(calls.map(({ currentTarget }) => currentTarget))) {
      this.routeWatchBeginnings(tracker);
    }
  };

  constructor() {
    super();
    this.m_dfdCreated.done(() => {
      this.whileInUse(this.m_trackerManager!.checkLoaded()).done(() => this.onTrackersLoaded());
    });
  }

  override release(): void {
    super.release();
    System.unRegister(this);
    const trackers = this.m_trackerManager?.getTrackers();
    trackers?.offCBChange(this.m_onListChange);
    trackers?.removeItemsWatch(['setWatch'], this.m_onWatchChange);
    trackers?.removeItemsWatch(WATCH_CHANGES, this.m_onMonitoringChange);
  }

  update(milliseconds: number): void {
    if (this.m_timer <= 0) return;
    this.m_timer -= milliseconds;
    if (this.m_timer > 0) return;
    this.routeBeginnings();
    this.updateRoutes();
  }

  /** Asks for nothing more until another tracker is watched. */
  stopRouteUpdate(): void {
    this.m_timer = 0;
  }

  private onTrackersLoaded(): void {
    const trackers = this.getTrackerManager().getTrackers();
    trackers.onCBChange(this.m_onListChange);
    trackers.addItemsWatch(['setWatch'], this.m_onWatchChange);
    trackers.addItemsWatch(WATCH_CHANGES, this.m_onMonitoringChange);
    this.checkRoutesList();
    this.routeBeginnings().always(() => {
      if (this.getIsReleased()) return;
      this.restart();
      System.register(this);
    });
  }

  /** The routes are asked for after so many milliseconds; as a rule with the next tick. */
  protected restart(milliseconds = 1): void {
    this.m_timer = milliseconds;
  }

  private checkRoutesList(): void {
    changeAtOnce(this.m_routes, () => {
      this.getTrackerManager()
        .getTrackers()
        .forEach((tracker) => {
          if (!this.m_routes.getItem(tracker.getImei())) this.createRoute(tracker);
        });
    });
  }

  private createRoute(tracker: ITracker): void {
    const route = this.makeRoute(tracker);
    route.setStatus(OrderStatus.DONE);
    this.m_routes.addItem(tracker.getImei(), route);
  }

  protected makeRoute(tracker: ITracker): IRoute {
    const options = { isStopAndParkingEnabled: this.m_isStopAndParkingEnabled };
    return new Route(tracker.getImei(), tracker, options);
  }

  /** Loads where the trackers are that have not been watched before, or not for a while. */
  protected routeBeginnings(): Answer {
    const routes = this.findWatched().filter(({ data }) => !data.alreadyBeginnings);
    const load: Load = (route, entry) => {
      route.loadFromData(entry);
      // It takes the place of the whole way, when that was there first.
      this.watchAgain(route);
    };
    return this.ask('route_begin', routes, load).done((reply) => {
      // The first update begins there; later ones where the last has ended.
      if (reply && !this.m_nextTime) this.updateNextTime(reply as LiveReply);
      for (const { data } of routes) data.alreadyBeginnings = true;
      this.m_dfdLoaded.resolve();
    });
  }

  /** Loads the whole way of a tracker whose line is followed; tells whether it had to. The route tells when it is there. */
  protected routeWatchBeginnings(tracker: ITracker): boolean {
    const route = this.findRoute(tracker);
    if (!tracker.getWatch() || !tracker.getRouteEnabled() || route.data.alreadyWatched) return false;
    this.ask('route_begin_watch', [route], (_, entry) => {
      route.updateFromData(entry);
      route.data.alreadyWatched = true;
      route.trigger('wayLoaded');
    });
    return true;
  }

  private watchAgain(route: IRoute): boolean {
    if (!route.data.alreadyWatched) return false;
    route.data.alreadyWatched = false;
    const tracker = this.findTracker(route);
    return Boolean(tracker && this.routeWatchBeginnings(tracker));
  }

  protected updateRoutes(): void {
    const routes = this.findWatched();
    if (!routes.length) return;
    this.forgetOthers(routes);
    this.ask('route_update', routes, (...news) => this.takeUpdate(...news), { start_time: this.m_nextTime })
      .done((reply) => this.updateNextTime(reply as LiveReply))
      .fail((...failure) => this.onUpdateRoutesFailed(failure))
      .always(() => {
        // A restart that is due stays due.
        if (this.m_timer <= 0) this.m_timer = CurrentRouteManager.ROUTE_UPDATE_INTERVAL;
      });
  }

  /** As long as nobody follows the line, it is enough to know where the vehicle is: he would load the whole way. */
  private takeUpdate(route: IRoute, entry: RouteEntry): void {
    if (!route.updateFromData(entry) || route.data.alreadyWatched) return;
    const tracker = this.findTracker(route);
    if (!tracker?.getRouteEnabled() || tracker.getWatch()) return;
    const last = route.getLastPoint()!;
    route.setPoints(last.startStatePoint ? [last.startStatePoint, last] : [last]);
  }

  /** Nobody will ask what the others drive meanwhile: whoever watches them next begins anew. */
  private forgetOthers(routes: IRoute[]): void {
    this.m_routes.forEach((route) => {
      if (routes.includes(route)) return;
      route.data.alreadyBeginnings = false;
      route.data.alreadyWatched = false;
    });
  }

  private onUpdateRoutesFailed([, , code, , answer]: RequestFailure): void {
    if (code !== CurrentRouteManager.ROUTE_ERROR_FAR_START_TIME) return;
    const reply = answer as LiveReply;
    this.take(reply, (route, entry) => {
      if (!route.updateFromData(entry) || this.watchAgain(route)) return;
      const { state } = route.getLastPoint()!;
      const isStanding = state === RoutePointState.STOP || state === RoutePointState.PARKING;
      if (isStanding) route.data.alreadyBeginnings = false;
    });
    this.updateNextTime(reply);
    this.routeBeginnings();
  }

  protected findWatched(): IRoute[] {
    const trackers = this.getTrackerManager().getTrackers().toArray();
    return trackers.filter((tracker) => tracker.isWatchAvailable()).map((tracker) => this.findRoute(tracker));
  }

  private findRoute(tracker: ITracker): IRoute {
    return this.m_routes.getItem(tracker.getImei())!;
  }

  /** None for one that has left the account. */
  private findTracker(route: IRoute): ITracker | undefined {
    return this.getTrackerManager().getTrackers().getItem(route.getImei()!);
  }

  /** Without a route there is nothing to ask, which is a success. */
  private ask(method: string, routes: IRoute[], load: Load, more?: { start_time: number }): Answer {
    if (!routes.length) return resolved();
    const params = {
      n: method,
      format: Format.JSON,
      timezone_offset: getTimeZone(),
      tracker: { imei: routes.map((route) => route.getImei()!) },
      ...more,
    };
    const sessionId = this.m_user!.getSessionId();
    const request = hvTrans<LiveReply>(urls.ROUTES_URL, 'gr_get_route_syn', sessionId, params);
    return this.whileInUse(request).done((reply) => this.take(reply, load));
  }

  private take({ tracker }: LiveReply, load: Load): void {
    for (const entry of toList(tracker)) {
      const route = this.m_routes.getItem(entry.imei);
      if (route) load(route, entry);
    }
  }

  /** The next update begins where this one ended. An answer about one vehicle can't tell: others have driven on. */
  private updateNextTime({ reqtime }: LiveReply): void {
    const time = Number.parseInt(String(reqtime), 10);
    if (time > this.m_nextTime) this.m_nextTime = time;
  }
}
