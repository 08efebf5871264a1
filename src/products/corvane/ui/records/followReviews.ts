import { Strings } from '#core/resources/Strings';
import { VehicleReviewEvents } from '#core/review/VehicleReviewEvents';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';

/** Tells whether a vehicle needs a review, until it is stopped. */
export function followReviews(tracker: ITracker, tell: (news?: string) => void): () => void {
  const manager = appDomain.app.getVehicleReviewManager();
  const tellStatus = () => tell(manager.getVehicleReviewStatus() ? Strings.get('REVIEW_NEEDED') : undefined);
  manager.setTracker(tracker);
  manager.on(VehicleReviewEvents.VEHICLE_REVIEW_STATUS_UPDATE, tellStatus);
  manager.startAutoReloadVehicleReview();
  tellStatus();
  return () => {
    manager.off(VehicleReviewEvents.VEHICLE_REVIEW_STATUS_UPDATE, tellStatus);
    manager.stopAutoReloadVehicleReview();
  };
}
