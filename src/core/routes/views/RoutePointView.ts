import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';

const { STOP_BEGIN, STOP, STOP_END, PARKING_BEGIN, PARKING, PARKING_END } = RoutePointState;

/** The states that go on with what was before, and what that may be. */
const CONTINUED: Partial<Record<number, readonly number[]>> = {
  [STOP]: [STOP_BEGIN, STOP],
  [STOP_END]: [STOP_BEGIN, STOP],
  [PARKING]: [PARKING_BEGIN, PARKING],
  [PARKING_END]: [PARKING_BEGIN, PARKING],
};

const LASTING: readonly number[] = [STOP_BEGIN, STOP, PARKING_BEGIN, PARKING];

/** Points of a route that the map shows as one place: one on the way, or a whole stop or parking. */
export class RoutePointView {
  static {
    Classes.createClass(RoutePointView, 'core.routes.views.RoutePointView');
  }

  readonly points: IRoutePoint[] = [];
  /** Whether the vehicle may still stand there. */
  isDynamic = false;

  /** Takes a point that belongs to the place, and answers whether it does. */
  addPoint(point: IRoutePoint): boolean {
    const isMine = this.isContinueState(point);
    if (isMine) this.points.push(point);
    return isMine;
  }

  isContinueState({ state }: IRoutePoint): boolean {
    const last = this.getLastPoint();
    return !last || Boolean(CONTINUED[state]?.includes(last.state));
  }

  getBeginPoint(): IRoutePoint | null {
    return this.points[0] ?? null;
  }

  getLastPoint(): IRoutePoint | null {
    return this.points.at(-1) ?? null;
  }

  /** In milliseconds since 1970. */
  getBeginStateTime(): number | null {
    const begin = this.getBeginPoint();
    return begin && begin.gpsTime * 1000;
  }

  /** How long the vehicle has stood there, in milliseconds. */
  getStateTime(): number | null {
    const [begin, last] = [this.getBeginStateTime(), this.getLastPoint()];
    if (begin === null || !last) return null;
    const isLasting = this.isDynamic && LASTING.includes(last.state);
    return (isLasting ? System.getServerTime() : last.gpsTime * 1000) - begin;
  }
}
