import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IPolicy } from '#core/policies/IPolicy';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { ListRow } from '#core/ui/common/ListRow';
import { LoadedListControl } from '#core/ui/common/LoadedListControl';
import type { RadioButton } from '#core/ui/common/RadioButton';
import { tellReason } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import { openOutside } from '#platform/outside';

/**
 * The privacy policies of the selected tracker, to read and to tick. They are accepted or declined all
 * together: the button sends the answer on which all marks agree, if it is news.
 */
export class PoliciesListControl extends LoadedListControl<IPolicy> {
  static {
    Classes.createClass(PoliciesListControl, 'core.ui.PoliciesListControl');
  }

  /** The tracker whose policies are shown. */
  private m_tracker: ITracker | null = null;
  private m_allAccepted = false;
  /** What the account was last asked from here. */
  private m_check?: Outcome<unknown[], unknown[]>;

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer((policy, $row, isFirst) => this.renderPolicy(policy, $row, isFirst));
    this.ui('saveButton')!.on('vclick', () => this.onSaveButtonClick());
  }

  load(): Outcome<[], RequestFailure> {
    const tracker = appDomain.app.getTracker()!;
    const policies = appDomain.app.getPolicyManager();
    this.clear();
    this.m_tracker = tracker;
    return this.showLater(policies.load(tracker), () => {
      this.m_allAccepted = tracker.getPolicyAccepted();
      return policies.getAccessLog(tracker).toArray();
    }).done(() => {
      this.ui('retryButton')!.setVisible(true);
      // What is not listed can't be accepted here. It may be settled by now.
      if (!policies.getAccessLog(tracker).getLength()) this.checkAccount();
    });
  }

  /** Takes the policies away, and with them what the user has ticked. */
  override clear(): void {
    super.clear();
    this.ui('saveButton')!.setVisible(true);
    this.invalidateSaveButton();
  }

  protected override tellFailure(failure: RequestFailure): void {
    this.ui('saveButton')!.setVisible(false);
    super.tellFailure(failure);
    this.checkAfter(failure);
  }

  /** Opens a policy in the system's browser. The address comes from the server. */
  onItemClicked(url = ''): void {
    if (/^https?:/i.test(url)) openOutside(url);
  }

  onSaveButtonClick(): Outcome<unknown[], RequestFailure> | undefined {
    const { app } = appDomain;
    const tracker = this.m_tracker;
    const answer = this.getAnswer();
    if (!tracker || answer === undefined) return undefined;
    this.ui('saveButton')!.setDisabled(true);
    return new Wait(this)
      .follow(app.getPolicyManager().policyAcceptedContractUpdate(tracker, answer))
      .done(() => {
        const selected = app.getTracker();
        // The user may have turned to another tracker or have signed out; a renewed sign-in brings a new record.
        const isSelected = selected?.getImei() === tracker.getImei();
        (isSelected ? selected : tracker).setPolicyAccepted(answer);
        if (tracker.getImei() === this.m_tracker?.getImei()) this.m_allAccepted = answer;
        this.invalidateSaveButton();
        // An answer that is still on its way would ask for the user's consent once more.
        if (this.m_check?.state() === 'pending') this.checkAccount();
        if (isSelected) this.goOn(selected);
      })
      .fail((...failure) => {
        this.invalidateSaveButton();
        tellReason(failure);
        this.checkAfter(failure);
      });
  }

  private checkAccount(): void {
    this.m_check = appDomain.app.getUser().load();
  }

  /** Where the service has said no, the tracker may have left the account: then its user is led on. */
  private checkAfter([, , code]: RequestFailure): void {
    if (Number(code) > 0) this.checkAccount();
  }

  /** Without his consent the user can't go on with this tracker. */
  private goOn(tracker: ITracker): void {
    const { app } = appDomain;
    if (tracker.getPolicyAccepted()) {
      this.findPageContainer()?.setActivePageId('mainMenuPage');
      return;
    }
    app.setTracker(null);
    app
      .getUIManager()
      .reEnterUser()
      // Who has no connection stays here, and may change his mind.
      .fail(() => app.setTracker(tracker));
  }

  private renderPolicy(policy: IPolicy, $row: JQuery, isFirst: boolean): void {
    const name = policy.getName() ?? '';
    $row.find('#name').text(name);
    if (!isFirst) return;
    const row = $row.iui<ListRow<IPolicy>>()!;
    const check = row.ui<RadioButton>('check')!;
    const setMark = (isChecked: boolean) => {
      row.setSelected(isChecked);
      check.setSelected(isChecked);
      this.invalidateSaveButton();
    };
    setMark(this.m_allAccepted);
    row.on('selected', (_event, isSelected: boolean) => setMark(isSelected));
    check.on('vclick', () => setMark(!row.getSelected()));
    check.get$Dom().attr('aria-label', name);
    const $link = row.jq('showLink').on('vclick', () => this.onItemClicked(policy.getUrl()));
    // A press on these is none on the row.
    $link.add(check.get$Dom()).on('vmousedown', (event) => event.stopPropagation());
  }

  /** The answer on which all marks agree. */
  private getAnswer(): boolean | undefined {
    const rows = this.getList().findUI('[data-class=ListRow]') as ListRow[];
    const [answer, ...others] = new Set(rows.map((row) => row.getSelected()));
    return others.length ? undefined : answer;
  }

  private invalidateSaveButton(): void {
    const answer = this.getAnswer();
    this.ui('saveButton')!.setDisabled(answer === undefined || answer === this.m_allAccepted);
  }
}

export type IPoliciesListControl = PoliciesListControl;
