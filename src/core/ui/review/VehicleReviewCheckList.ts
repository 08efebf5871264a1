import type { VehicleReviewCheck } from '#core/review/VehicleReviewCheck';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import type { IVehicleReviewCheckListControl } from './VehicleReviewCheckListControl';

/** One check list of a review: the one that was handed over, or else the first that is open. */
export class VehicleReviewCheckList extends Page<IVehicleReviewCheckListControl> {
  static {
    Classes.createClass(VehicleReviewCheckList, 'core.ui.review.VehicleReviewCheckList');
  }

  private m_reviewId: string | number = '';
  private m_checkList?: VehicleReviewCheck;
  private m_isEditSinglePage = false;

  protected override onBackButtonClick(): void {
    this.returnTo('vehicleReviewPage');
  }

  setVehicleReviewId(reviewId: string | number): void {
    this.m_reviewId = reviewId;
  }

  /** Whether the user comes for this list alone; the next visit begins without. */
  setEditSinglePage(isSingle: boolean): void {
    this.m_isEditSinglePage = isSingle;
  }

  setVehicleReviewCheckList(checkList: VehicleReviewCheck): void {
    this.m_checkList = checkList;
  }

  protected override beginVisit(): void {
    const control = this.getControl();
    const checkList = this.m_checkList ?? appDomain.app.getVehicleReviewManager().getNextCheckPageData();
    control.setVehicleReviewId(this.m_reviewId);
    control.load(checkList, this.m_isEditSinglePage);
    this.m_checkList = undefined;
    this.m_isEditSinglePage = false;
  }
}

export type IVehicleReviewCheckList = VehicleReviewCheckList;
