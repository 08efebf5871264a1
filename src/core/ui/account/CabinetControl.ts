import { WatchHelper } from '#core/helpers/WatchHelper';
import * as ServiceIds from '#core/rates/ServiceIds';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import type { ListRow } from '#core/ui/common/ListRow';
import { isTrue } from '#core/utils/isTrue';

/** The rows about the contract, which the tariff may keep to itself. */
const CONTRACT_ROWS = ['row3', 'row4', 'row5'];

/** The account at a glance: the login, and the selected tracker's name and contract. */
export class CabinetControl extends BaseUIControl {
  static {
    Classes.createClass(CabinetControl, 'core.ui.CabinetControl');
  }

  private m_tracker: ITracker | null = null;
  private readonly m_fill = () => this.fill();

  override remove(): void {
    this.setTracker(null);
    super.remove();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    WatchHelper.removeWatch('getName', this.m_tracker, this.m_fill);
    this.m_tracker = tracker;
    WatchHelper.addWatch('getName', tracker, this.m_fill);
  }

  /** Shows what is known now, as far as the user's tariff allows. */
  fill(): void {
    const { app } = appDomain;
    const user = app.getUser();
    const tracker = this.m_tracker;
    const rates = app.getRateManager();
    const canEditLogin = Boolean(rates.getEnabledService(user, ServiceIds.USER_LOGIN_EDITING));
    const hasContract = Boolean(rates.getEnabledService(user, ServiceIds.USER_END_CONTRACT_ENABLED));
    const loginRow = this.ui<ListRow>('row1')!;
    loginRow.setNotSelectable(!canEditLogin);
    loginRow.ui('arrow')!.setVisible(canEditLogin);
    for (const id of CONTRACT_ROWS) this.ui(id)!.setVisible(hasContract);
    this.show('loginValue', user.getLogin());
    this.show('trackerNameValue', tracker?.getName());
    this.show('rateValue', rates.getEnabledRate(tracker)?.getName());
    this.show('serviceEndDateValue', tracker?.getServiceEndDate());
    this.show('autorenewalValue', Strings.get(isTrue(tracker?.getAutorenewal()) ? 'YES' : 'NO'));
  }

  private show(id: string, text = ''): void {
    this.ui<Label>(id)!.setText(text);
  }
}

export type ICabinetControl = CabinetControl;
