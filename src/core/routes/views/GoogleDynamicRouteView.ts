import { Consts } from '#core/consts/Consts';
import type { IGeoMap } from '#core/geo/maps/IGeoMap';
import type { CallDesc } from '#core/helpers/CallDesc';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { IRoute } from '#core/routes/IRoute';
import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { Classes } from '#core/system/Classes';
import { BaseRouteView } from './BaseRouteView';

/** The route of a vehicle that is on its way. It grows with each point that comes, and fires "wayLoaded" as it does. */
export class GoogleDynamicRouteView extends BaseRouteView {
  static {
    Classes.createClass(GoogleDynamicRouteView, 'core.routes.views.GoogleDynamicRouteView');
  }

  static readonly GOOGLE_DYNAMIC_ROUTE_FOREGROUND_OPTIONS = { strokeColor: '#0f9a8a', strokeWeight: 6 };
  static readonly GOOGLE_DYNAMIC_ROUTE_BACKGROUNG_OPTIONS = { strokeColor: '#ffffff', strokeWeight: 9 };
  static readonly GOOGLE_DYNAMIC_ROUTE_ARROW_OPTIONS = { fillColor: '#ffffff', strokeColor: '#0f9a8a' };
  static readonly GOOGLE_DYNAMIC_ROUTE_Z_INDEX = 5;
  static readonly GOOGLE_DYNAMIC_ROUTE_MARKERS_Z_INDEX = 6;

  static {
    Consts.copyTo(GoogleDynamicRouteView);
  }

  /** Which route is drawn. */
  private m_drawn?: IRoute;
  private readonly m_onSetPoints = () => this.redraw();
  private readonly m_onAddPoints = ({ args: [points] }: CallDesc) => {
    if (this.m_drawn === this.m_route) this.add(points as IRoutePoint[]);
    else this.redraw();
  };
  private readonly m_onWayLoaded = () => void this.trigger('wayLoaded');

  constructor(route: IRoute, map: IGeoMap) {
    super(route, map, {
      images: 'mapDynamicRoute',
      foreground: GoogleDynamicRouteView.GOOGLE_DYNAMIC_ROUTE_FOREGROUND_OPTIONS,
      background: GoogleDynamicRouteView.GOOGLE_DYNAMIC_ROUTE_BACKGROUNG_OPTIONS,
      arrows: GoogleDynamicRouteView.GOOGLE_DYNAMIC_ROUTE_ARROW_OPTIONS,
      zIndex: GoogleDynamicRouteView.GOOGLE_DYNAMIC_ROUTE_Z_INDEX,
      markersZIndex: GoogleDynamicRouteView.GOOGLE_DYNAMIC_ROUTE_MARKERS_Z_INDEX,
    });
    this.redraw();
    this.follow(route);
  }

  override remove(): void {
    this.leave(this.m_route);
    super.remove();
  }

  /** The new route is drawn as soon as it changes. */
  override setRoute(route: IRoute): void {
    this.leave(this.m_route);
    super.setRoute(route);
    this.follow(route);
  }

  private follow(route: IRoute): void {
    WatchHelper.addWatch('setPoints', route, this.m_onSetPoints);
    WatchHelper.addWatch('addPoints', route, this.m_onAddPoints);
    route.on('wayLoaded', this.m_onWayLoaded);
  }

  private leave(route: IRoute): void {
    WatchHelper.removeWatch('setPoints', route, this.m_onSetPoints);
    WatchHelper.removeWatch('addPoints', route, this.m_onAddPoints);
    route.off('wayLoaded', this.m_onWayLoaded);
  }

  private redraw(): void {
    this.m_drawn = this.m_route;
    this.cut(0);
    this.drawRun(this.m_route.getPoints());
  }

  /** Draws only what has changed: the new points, and the places that they overlap. */
  private add(points: readonly IRoutePoint[]): void {
    const [first] = points;
    if (!first) return;
    const route = this.m_route.getPoints();
    const findAfter = (time: number) => route.findLastIndex(({ gpsTime }) => gpsTime <= time) + 1;
    const kept = this.m_groups.findLastIndex((group) => group.getLastPoint()!.gpsTime < first.gpsTime) + 1;
    this.cut(kept);
    const last = this.m_groups.at(-1);
    let next = last ? findAfter(last.getLastPoint()!.gpsTime) : 0;
    // A stop that goes on keeps its mark, and what the user has opened there.
    while (next < route.length && last?.addPoint(route[next])) next++;
    this.drawRun(route.slice(next));
  }

  /** The vehicle may still stand in the last place. */
  private drawRun(points: readonly IRoutePoint[]): void {
    const before = this.m_groups.at(-1);
    if (before) before.isDynamic = false;
    this.draw(points, false);
    const last = this.m_groups.at(-1);
    if (last) last.isDynamic = true;
  }
}
