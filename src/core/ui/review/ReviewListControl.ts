import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import type { VehicleReview } from '#core/review/VehicleReview';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { LoadedListControl } from '#core/ui/common/LoadedListControl';
import { tellFailure } from '#core/ui/common/tellFailure';
import { tellUser } from '#core/ui/common/tellUser';
import type { IVehicleReview } from './VehicleReview';

/** The reviews of all vehicles, the open ones first. A tap on an open one leads to it. */
export class ReviewListControl extends LoadedListControl<VehicleReview> {
  static {
    Classes.createClass(ReviewListControl, 'core.ui.review.ReviewListControl');
  }

  protected override m_noticeId = 'vehicleReviewEmptyList';
  protected override m_getKey = (review: VehicleReview) => review.getTechnicalControlId();

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderReview);
    this.getList().onChosen((review) => this.openReview(review));
  }

  load(): Outcome<unknown[], RequestFailure> {
    const manager = appDomain.app.getVehicleReviewManager();
    const isDone = (review: VehicleReview) => Number(Boolean(review.getTimeEnd()));
    return this.showLater(manager.load(), () =>
      [...manager.getVehicleReviewList().toArray()].sort((a, b) => isDone(a) - isDone(b)),
    );
  }

  protected override tellFailure(failure: RequestFailure): void {
    tellFailure(failure, { textId: 'SOMETHING_WENT_WRONG' });
  }

  private openReview(review: VehicleReview): void {
    if (review.getTimeEnd()) {
      tellUser('CANT_REVIEW_VEHICLE_REVIEW');
      return;
    }
    const container = this.findPageContainer()!;
    const page = container.getPage<IVehicleReview>('vehicleReviewPage')!;
    page.setVehicleReviewId(review.getTechnicalControlId());
    container.setActivePageId('vehicleReviewPreviewPage');
  }
}

export type IReviewListControl = ReviewListControl;

function renderReview(review: VehicleReview, $row: JQuery): void {
  const end = review.getTimeEnd();
  const dates = [review.getTimeStart(), end].map((date) => Strings.get('DATE_FORMAT', date));
  $row.find('#vehicleName').text(review.getTrackerName() ?? '');
  $row.find('#dateStart').text(dates.join(' - '));
  $row.find('#notCompletedLabel').prop('hidden', Boolean(end));
  $row.find('#completedLabel').prop('hidden', !end);
  $row.find('#arrow').prop('hidden', Boolean(end));
}
