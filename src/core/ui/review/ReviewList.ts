import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { IReviewListControl } from './ReviewListControl';

/** The screen with the reviews of all vehicles. Its way back leads to the dashboard, not to a review that is done. */
export class ReviewList extends Page {
  static {
    Classes.createClass(ReviewList, 'core.ui.review.ReviewList');
  }

  protected override m_isBackAllow = false;

  protected override onBackButtonClick(): void {
    this.goToPage('dashboardPage');
  }

  override doActivate(move: PageMove): Outcome {
    this.ui<IReviewListControl>('reviewListControl')!.load();
    return super.doActivate(move);
  }
}
