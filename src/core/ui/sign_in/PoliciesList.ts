import { type Outcome, rejected } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { PoliciesListControl } from './PoliciesListControl';

/** The screen on which the user reads the policies of his tracker again, and can withdraw his consent. */
export class PoliciesList extends Page {
  static {
    Classes.createClass(PoliciesList, 'core.ui.PoliciesList');
  }

  override doActivate(move: PageMove): Outcome {
    // The way back through the history leads here also when no tracker is selected any more.
    return appDomain.app.getTracker() ? super.doActivate(move) : rejected();
  }

  protected override beginVisit(): void {
    this.getPolicies().load();
  }

  private getPolicies(): PoliciesListControl {
    return this.ui<PoliciesListControl>('policiesListControl')!;
  }
}
