import type { ITracker } from './ITracker';
import { TrackerMovementStatus } from './TrackerMovementStatus';

/** Where a vehicle is driving to, in degrees clockwise from north; none for one that stands, or does not tell. */
export function findHeading(tracker: ITracker): number | undefined {
  const angle = tracker.getRoutePoint()?.angle;
  const isMoving = tracker.getMovementStatus() === TrackerMovementStatus.MOVEMENT;
  return isMoving && Number.isFinite(angle) ? angle : undefined;
}
