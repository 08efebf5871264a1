import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { PoliciesList } from './PoliciesList';

/** The screen on which the user accepts the policies of a tracker before he can work with it. */
export class PoliciesListFirst extends PoliciesList {
  static {
    Classes.createClass(PoliciesListFirst, 'core.ui.PoliciesListFirst');
  }

  /** Back is the list of trackers, and nobody chooses from one. */
  override doActivate(move: PageMove): Outcome {
    this.ui('backButton')!.setVisible(appDomain.app.getTrackerManager().getTrackers().getLength() > 1);
    return super.doActivate(move);
  }

  override onBackButtonClick(): void {
    this.returnTo('trackerChooserPage');
  }
}
