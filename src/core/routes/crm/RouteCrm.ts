import type { RouteEntry } from '#core/routes/IRoute';
import type { IRoutePoint, TripPositionEntry } from '#core/routes/IRoutePoint';
import { Route, type RouteOptions } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { Classes } from '#core/system/Classes';
import type { IRouteCrm } from './IRouteCrm';

/** A route that comes without its tracker, such as a trip's. */
export class RouteCrm extends Route implements IRouteCrm {
  static {
    Classes.createClass(RouteCrm, 'core.routes.crm.RouteCrm');
  }

  constructor(
    id?: string | number,
    private m_imei?: string,
    options?: RouteOptions,
  ) {
    super(id, undefined, options);
  }

  override getImei(): string | undefined {
    return this.m_imei;
  }

  override loadFromData(entry: RouteEntry): void {
    this.m_imei = entry.imei;
    super.loadFromData(entry);
  }

  override updateFromData(entry: RouteEntry): boolean {
    this.m_imei = entry.imei;
    return super.updateFromData(entry);
  }

  /** Takes the positions of a trip. */
  loadFromDataCrm(positions: readonly TripPositionEntry[]): void {
    const points: IRoutePoint[] = [];
    for (const entry of positions) {
      const point = new RoutePoint();
      point.loadCrmPointFromData(entry, points.at(-1));
      if (point.isPlaced()) points.push(point);
    }
    this.setPoints(points.sort((a, b) => a.gpsTime - b.gpsTime));
  }
}
