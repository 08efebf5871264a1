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

  private m_imei?: string;

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  /** Another tracker may have taken the place of one that has left the account. */
  protected override isReturn(move: PageMove): boolean {
    return super.isReturn(move) && this.m_imei === appDomain.app.getTracker()!.getImei();
  }

  protected override beginVisit(): void {
    this.m_imei = appDomain.app.getTracker()!.getImei();
    this.getPolicies().load();
  }

  private getPolicies(): PoliciesListControl {
    return this.ui<PoliciesListControl>('policiesListControl')!;
  }
}
