import { Classes } from '#core/system/Classes';
import { ListPage } from '#core/ui/common/more/ListPage';

/** The screen with the reviews of all vehicles. Its way back leads to the dashboard, not to a review that is done. */
export class ReviewList extends ListPage {
  static {
    Classes.createClass(ReviewList, 'core.ui.review.ReviewList');
  }

  protected override m_isBackAllow = false;

  override onBackRefused(): void {
    this.returnTo('dashboardPage');
  }
}
