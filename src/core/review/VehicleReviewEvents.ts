import { Classes } from '#core/system/Classes';

export class VehicleReviewEvents {
  static {
    Classes.createClass(VehicleReviewEvents, 'core.review.VehicleReviewEvents');
  }

  /** Its data is whether the selected vehicle needs a review. */
  static readonly VEHICLE_REVIEW_STATUS_UPDATE = 'VEHICLE_REVIEW_STATUS_UPDATED';
}
