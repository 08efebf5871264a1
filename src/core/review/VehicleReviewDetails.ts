import { Classes } from '#core/system/Classes';
import { VehicleReview } from './VehicleReview';

/** What stands above a single review: the same as in the list. */
export class VehicleReviewDetails extends VehicleReview {
  static {
    Classes.createClass(VehicleReviewDetails, 'core.review.VehicleReviewDetails');
  }
}

export type IVehicleReviewDetails = VehicleReviewDetails;
