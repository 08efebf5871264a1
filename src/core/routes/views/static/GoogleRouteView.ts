import { Consts } from '#core/consts/Consts';
import { type StaticMapMarker, writeMarker } from '#core/geo/maps/StaticMapMarker';
import { GeoPoint } from '#core/math/GeoPoint';
import type { IRoute } from '#core/routes/IRoute';
import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { Classes } from '#core/system/Classes';
import { GeoUtils } from '#core/utils/GeoUtils';
import type { IGoogleRouteView } from './IGoogleRouteView';

/** A line and two marks in a picture of the map. Long routes are thinned out to keep the picture's address short. */
export class GoogleRouteView implements IGoogleRouteView {
  static {
    Classes.createClass(GoogleRouteView, 'core.routes.views.static.GoogleRouteView');
  }

  static readonly GOOGLE_STATIC_ROUTE_FOREGROUND_OPTIONS = { color: '0xff3b30ff', weight: 8 };
  static readonly GOOGLE_STATIC_ROUTE_BACKGROUNG_OPTIONS = { color: '0xffffffff', weight: 10, enabled: true };
  static readonly GOOGLE_STATIC_MARKERS_OPTIONS = {
    start: { color: '0xff3b30', label: () => 'A' },
    end: { color: '0xff3b30', label: () => 'B' },
  };
  /** How many letters the parts of an address take, and how many an address may have. */
  static readonly GOOGLE_STATIC_URL_OPTIONS = {
    maxUrlSize: 2000,
    baseSize: 81,
    pathBaseSize: 36,
    pathCoordSize: 23,
    markerSize: 58,
    maxPoints(markers: number): number {
      const room = this.maxUrlSize - this.baseSize - this.pathBaseSize - this.markerSize * markers;
      return Math.floor(room / this.pathCoordSize);
    },
  };

  static {
    Consts.copyTo(GoogleRouteView);
  }

  private readonly m_url: string;

  constructor(private readonly m_route: IRoute) {
    const background = GoogleRouteView.GOOGLE_STATIC_ROUTE_BACKGROUNG_OPTIONS;
    const lines = [background, GoogleRouteView.GOOGLE_STATIC_ROUTE_FOREGROUND_OPTIONS];
    if (!background.enabled) lines.shift();
    const limit = Math.floor(GoogleRouteView.GOOGLE_STATIC_URL_OPTIONS.maxPoints(2) / lines.length);
    const points = thinOut(m_route.getPoints(), limit);
    const places = points.map(({ lat, lng }) => `|${lat},${lng}`).join('');
    const paths = lines.map(({ color, weight }) => `path=color:${color}|weight:${weight}${places}`);
    this.m_url = [...(points.length > 1 ? paths : []), ...markEnds(m_route).map(writeMarker)].join('&');
  }

  getRoute(): IRoute {
    return this.m_route;
  }

  getUrl(): string {
    return this.m_url;
  }
}

/** Where a route begins and ends; one that has not left its place only begins. */
export function markEnds(route: IRoute): StaticMapMarker[] {
  const { start, end } = GoogleRouteView.GOOGLE_STATIC_MARKERS_OPTIONS;
  const points = route.getPoints();
  const ends = points.length > 1 ? [points[0], points.at(-1)!] : points;
  return ends.map(({ lat, lng }, index) => ({ pos: new GeoPoint(lng, lat), ...(index ? end : start) }));
}

/** Leaves out the points that are nearest to their successors, but neither the first nor the last. */
function thinOut(points: IRoutePoint[], limit: number): IRoutePoint[] {
  const steps = points.slice(1, -1).map((point, index) => {
    const next = points[index + 2];
    return { point, length: GeoUtils.getDist(point.lng, point.lat, next.lng, next.lat) };
  });
  steps.sort((a, b) => a.length - b.length);
  const excess = Math.max(points.length - limit, 0);
  const dropped = new Set(steps.slice(0, excess).map(({ point }) => point));
  return points.filter((point) => !dropped.has(point));
}
