import { WatchHelper } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import { GeoUtils } from '#core/utils/GeoUtils';
import type { IRoute } from './IRoute';
import type { IRoutePoint } from './IRoutePoint';
import type { IRouteStatistic } from './IRouteStatistic';
import { RoutePointState } from './RoutePointState';

/** The figures of one route. Those of a dynamic one follow it until they are released. */
export class RouteStatistic implements IRouteStatistic {
  static {
    Classes.createClass(RouteStatistic, 'core.routes.RouteStatistic');
  }

  private m_figures: ReturnType<typeof measure>;
  private readonly m_update = () => {
    this.m_figures = measure(this.m_route, true);
  };

  constructor(
    private readonly m_route: IRoute,
    isDynamic = false,
  ) {
    this.m_figures = measure(m_route, isDynamic);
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

  getBeginDate(): Date {
    return this.m_figures.begin;
  }

  getEndDate(): Date {
    return this.m_figures.end;
  }

  getMovementBeginDate(): Date | undefined {
    return this.m_figures.movementBegin;
  }

  getMovementEndDate(): Date | undefined {
    return this.m_figures.movementEnd;
  }

  getTotalTime(): number {
    return this.m_figures.totalTime;
  }

  getStopTotalTime(): number {
    return this.m_figures.stopTime;
  }

  getMovementTotalTime(): number {
    return this.m_figures.movementTime;
  }

  getTotalDist(): number {
    return this.m_figures.distance;
  }

  getMaxSpeed(): number {
    return this.m_figures.maxSpeed;
  }

  /** Over all points, so that a stop counts as no speed. */
  getAvgSpeed(): number {
    return this.m_figures.averageSpeed;
  }
}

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
    averageSpeed: points.length && speeds / points.length,
    distance: isDynamic ? distance : route.getTotalDist(),
  };
}
