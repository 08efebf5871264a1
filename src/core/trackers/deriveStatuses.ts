import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { now } from '#platform/clock';
import { TrackerDataStatus } from './TrackerDataStatus';
import { TrackerMovementStatus } from './TrackerMovementStatus';
import { TrackerStatus } from './TrackerStatus';

const { SLEEP_TIMEOUT, NO_DATA_LONG_TIME_TIMEOUT } = TrackerDataStatus;
const { SIGNAL_NUM_SATS_BAD, SIGNAL_NUM_SATS_NORMAL, SIGNAL_NUM_SATS_GOOD } = TrackerDataStatus;

/** Data that are good enough make the tracker OK. */
const STATUS_BY_DATA: { [K in TrackerDataStatus]?: TrackerStatus } = {
  [TrackerDataStatus.NO_DATA_LONG_TIME]: TrackerStatus.NO_DATA_LONG_TIME,
  [TrackerDataStatus.SLEEP]: TrackerStatus.SLEEP,
  [TrackerDataStatus.SIGNAL_POOR]: TrackerStatus.POOR_SIGNAL,
};

export interface TrackerStatuses {
  status: TrackerStatus;
  dataStatus: TrackerDataStatus;
  movementStatus: TrackerMovementStatus;
}

const same = (name: 'NO_DATA' | 'MONITORING_BLOCKED' | 'MONITORING_DISABLED'): TrackerStatuses => ({
  status: TrackerStatus[name],
  dataStatus: TrackerDataStatus[name],
  movementStatus: TrackerMovementStatus[name],
});

export const NO_DATA = same('NO_DATA');
export const MONITORING_BLOCKED = same('MONITORING_BLOCKED');
export const MONITORING_DISABLED = same('MONITORING_DISABLED');

/** How a tracker is whose newest point this is. */
export function deriveStatuses(point: IRoutePoint): TrackerStatuses {
  if (Number.isNaN(point.gpsTime)) return NO_DATA;
  const dataStatus = deriveData(point);
  const status = STATUS_BY_DATA[dataStatus] ?? TrackerStatus.OK;
  return { status, dataStatus, movementStatus: deriveMovement(point.state) };
}

function deriveData(point: IRoutePoint): TrackerDataStatus {
  const age = now() - point.gpsTime * 1000;
  if (age > NO_DATA_LONG_TIME_TIMEOUT) return TrackerDataStatus.NO_DATA_LONG_TIME;
  return age > SLEEP_TIMEOUT ? TrackerDataStatus.SLEEP : deriveSignal(point.getSats());
}

/** A number of satellites that the server has left out counts as too few. */
function deriveSignal(satellites: number): TrackerDataStatus {
  if (satellites >= SIGNAL_NUM_SATS_GOOD) return TrackerDataStatus.SIGNAL_EXCELLENT;
  if (satellites >= SIGNAL_NUM_SATS_NORMAL) return TrackerDataStatus.SIGNAL_GOOD;
  if (satellites > SIGNAL_NUM_SATS_BAD) return TrackerDataStatus.SIGNAL_NORMAL;
  return satellites === SIGNAL_NUM_SATS_BAD ? TrackerDataStatus.SIGNAL_BAD : TrackerDataStatus.SIGNAL_POOR;
}

function deriveMovement(state: number): TrackerMovementStatus {
  if (state === RoutePointState.MOVEMENT) return TrackerMovementStatus.MOVEMENT;
  if (!RoutePointState.stateIsStopOrParking(state)) return TrackerMovementStatus.NO_DATA;
  return state < RoutePointState.PARKING_BEGIN ? TrackerMovementStatus.STOP : TrackerMovementStatus.PARKING;
}
