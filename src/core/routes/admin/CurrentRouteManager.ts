import { type Outcome, resolved } from '#core/base/Deferred';
import { urls } from '#core/net/urls';
import { CurrentRouteManager as LiveRouteManager } from '#core/routes/CurrentRouteManager';
import type { IRoute } from '#core/routes/IRoute';
import { Route } from '#core/routes/Route';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';

interface PositionReply {
  position?: Record<'lng' | 'lat' | 'gpstime' | 'gps' | 'glonass' | 'quality', string> | '';
}

/** Live routes of single positions: of each watched tracker the service is asked for the last one only. */
export class CurrentRouteManager extends LiveRouteManager {
  static {
    Classes.createClass(CurrentRouteManager, 'core.routes.admin.CurrentRouteManager');
  }

  protected override makeRoute(tracker: ITracker): Route {
    return new Route(tracker.getImei(), tracker);
  }

  /** There is nothing to begin with. */
  protected override routeBeginnings(): Outcome<[]> {
    return resolved();
  }

  protected override routeWatchBeginnings(): boolean {
    return false;
  }

  protected override updateRoutes(): void {
    if (!this.getTrackerManager().getTrackers().getLength()) return;
    for (const route of this.findWatched()) this.updateRoute(route);
    this.restart(LiveRouteManager.ROUTE_UPDATE_INTERVAL);
  }

  private updateRoute(route: IRoute): void {
    const imei = route.getImei()!;
    this.askService<PositionReply>(urls.ROUTES_URL, { imei }).done(({ position }) => {
      // The same position again is no news.
      const text = JSON.stringify(position);
      if (!position || text === route.data.lastPosition) return;
      route.data.lastPosition = text;
      const { lng: lon, lat, gps: admGps, glonass: admGlonass, quality: admQuality } = position;
      const gps = { lon, lat, admGps, admGlonass, admQuality };
      route.updateFromData({ imei, p: { pt: { gps, time: { gps_time: position.gpstime } } } });
    });
  }
}
