import type { IRoute } from './IRoute';

/** The figures of one route. Times are in milliseconds. */
export interface IRouteStatistic {
  getRoute(): IRoute;
  getBeginDate(): Date;
  getEndDate(): Date;
  /** None when the vehicle did not move. */
  getMovementBeginDate(): Date | undefined;
  getMovementEndDate(): Date | undefined;
  getTotalTime(): number;
  getStopTotalTime(): number;
  getMovementTotalTime(): number;
  /** In metres. */
  getTotalDist(): number;
  /** In km/h. */
  getMaxSpeed(): number;
  getAvgSpeed(): number;
  /** Stops following the route. */
  release(): void;
}
