import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { Classes } from '#core/system/Classes';
import { now } from '#platform/clock';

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

  /** Whether the vehicle may still stand there. */
  isDynamic = false;
  private m_begin: IRoutePoint | null = null;
  private m_last: IRoutePoint | null = null;

  /** Takes a point that belongs to the place, and answers whether it does. */
  addPoint(point: IRoutePoint): boolean {
    if (!this.isContinueState(point)) return false;
    this.m_begin ??= point;
    this.m_last = point;
    return true;
  }

  isContinueState({ state }: IRoutePoint): boolean {
    return !this.m_last || Boolean(CONTINUED[state]?.includes(this.m_last.state));
  }

  getBeginPoint(): IRoutePoint | null {
    return this.m_begin;
  }

  getLastPoint(): IRoutePoint | null {
    return this.m_last;
  }

  /** In milliseconds since 1970. */
  getBeginStateTime(): number | null {
    return this.m_begin && this.m_begin.gpsTime * 1000;
  }

  /** How long the vehicle has stood there, in milliseconds. */
  getStateTime(): number | null {
    if (!this.m_begin || !this.m_last) return null;
    const isLasting = this.isDynamic && LASTING.includes(this.m_last.state);
    const end = isLasting ? now() : this.m_last.gpsTime * 1000;
    return end - this.m_begin.gpsTime * 1000;
  }
}
