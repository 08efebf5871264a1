import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';

/** Says what a review is about before it begins. */
export class VehicleReviewPreview extends Page {
  static {
    Classes.createClass(VehicleReviewPreview, 'core.ui.review.VehicleReviewPreview');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('nextButton')!.on('vclick', () => this.goToPage('vehicleReviewPage'));
  }
}

export type IVehicleReviewPreview = VehicleReviewPreview;
