import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import type { PoliciesListControl } from './PoliciesListControl';

/** The screen on which the user reads the policies of his tracker again, and can withdraw his consent. */
export class PoliciesList extends Page {
  static {
    Classes.createClass(PoliciesList, 'core.ui.PoliciesList');
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  protected override beginVisit(): void {
    this.getPolicies().load();
  }

  private getPolicies(): PoliciesListControl {
    return this.ui<PoliciesListControl>('policiesListControl')!;
  }
}
