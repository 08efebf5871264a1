import { WatchHelper } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import { GeoUtils } from '#core/utils/GeoUtils';
import { withGetters } from '#core/utils/withGetters';
import type { IRoute } from './IRoute';
import type { IRoutePoint } from './IRoutePoint';
import type { IRouteStatistic } from './IRouteStatistic';
import { Route } from './Route';
import { RoutePointState } from './RoutePointState';

const isMoving = ({ state }: IRoutePoint) => !RoutePointState.stateIsStopOrParking(state);

const toDate = (point: IRoutePoint | undefined) => point && new Date(point.gpsTime * 1000);

/** The service tells how long a finished route is; that of a live one is measured. */
function measure(route: IRoute, isDynamic: boolean) {
  const points = route.getPoints();
  const knownTime = points.length && (points.at(-1)!.gpsTime - points[0].gpsTime) * 1000;
  const lastMoving = points.findLastIndex(isMoving);
  let [stopTime, maxSpeed, speeds, distance] = [0, 0, 0, 0];
  points.forEach((point, index) => {
    const before = points[index - 1];
    if (isMoving(point)) {
      // Some points lack it.
      const speed = point.speed || 0;
      maxSpeed = Math.max(maxSpeed, speed);
      speeds += speed;
    } else if (before && !isMoving(before)) stopTime += (point.gpsTime - before.gpsTime) * 1000;
    if (before) distance += GeoUtils.getDist(before.lng, before.lat, point.lng, point.lat);
  });
  return {
    begin: new Date(route.getStartInterval()),
    end: new Date(route.getEndInterval()),
    totalTime: route.getEndInterval() - route.getStartInterval(),
    movementBegin: toDate(points.find(isMoving)),
    movementEnd: toDate(lastMoving < 0 ? undefined : (points[lastMoving + 1] ?? points[lastMoving])),
    stopTime,
    // Of the rest of a chosen period nobody knows what the vehicle did.
    movementTime: knownTime - stopTime,
    maxSpeed,
    // Over all points, so that a stop counts as no speed.
    averageSpeed: points.length && speeds / points.length,
    distance: isDynamic ? distance : route.getTotalDist(),
  };
}

const GETTERS = {
  getBeginDate: 'begin',
  getEndDate: 'end',
  getMovementBeginDate: 'movementBegin',
  getMovementEndDate: 'movementEnd',
  getTotalTime: 'totalTime',
  getStopTotalTime: 'stopTime',
  getMovementTotalTime: 'movementTime',
  getTotalDist: 'distance',
  getMaxSpeed: 'maxSpeed',
  getAvgSpeed: 'averageSpeed',
} as const;

/** The figures of one route. Those of a dynamic one follow it until they are released. */
export class RouteStatistic
  extends withGetters(measure(new Route(), false), GETTERS)
  implements IRouteStatistic
{
  static {
    Classes.createClass(RouteStatistic, 'core.routes.RouteStatistic');
  }

  private readonly m_update = () => {
    this.m_entry = measure(this.m_route, true);
  };

  constructor(
    private readonly m_route: IRoute,
    isDynamic = false,
  ) {
    super();
    this.m_entry = measure(m_route, isDynamic);
    if (!isDynamic) return;
    WatchHelper.addWatch('addPoints', m_route, this.m_update);
    WatchHelper.addWatch('setPoints', m_route, this.m_update);
  }

  release(): void {
    WatchHelper.removeWatch('addPoints', this.m_route, this.m_update);
    WatchHelper.removeWatch('setPoints', this.m_route, this.m_update);
  }

  getRoute(): IRoute {
    return this.m_route;
  }
}
