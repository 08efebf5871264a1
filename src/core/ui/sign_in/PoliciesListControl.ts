import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IPolicy } from '#core/policies/IPolicy';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';
import type { RadioButton } from '#core/ui/common/RadioButton';
import { openOutside } from '#platform/outside';

/**
 * The privacy policies of the selected tracker, to read and to tick. They are accepted or declined all
 * together: the button sends the answer on which all marks agree, if it is news.
 */
export class PoliciesListControl extends BaseUIControl {
  static {
    Classes.createClass(PoliciesListControl, 'core.ui.PoliciesListControl');
  }

  /** The tracker whose policies are shown. */
  private m_tracker: ITracker | null = null;
  private m_load?: Outcome<[], RequestFailure> = undefined;
  private m_allAccepted = false;

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer((policy, $row, isFirst) => this.renderPolicy(policy, $row, isFirst));
    this.ui('saveButton')!.on('vclick', () => this.onSaveButtonClick());
    this.ui('reloadButton')!.on('vclick', () => this.load());
  }

  load(): Outcome<[], RequestFailure> {
    const { app } = appDomain;
    const tracker = app.getTracker()!;
    const policyManager = app.getPolicyManager();
    this.endLoad();
    this.clearChecked();
    this.showSpinner();
    const load = policyManager.load(tracker);
    this.m_tracker = tracker;
    this.m_load = load;
    return load
      .done(() => {
        if (!this.endLoad(load)) return;
        this.m_allAccepted = tracker.getPolicyAccepted();
        const policies = policyManager.getAccessLog(tracker);
        this.getList().setDataProvider(policies);
        if (!policies.getLength()) this.showNotice('NO_DATA');
      })
      .fail((...failure) => {
        if (!this.endLoad(load)) return;
        this.showNotice('POLICIES_LOAD_ERROR');
        this.ui('saveButton')!.setVisible(false);
        app.getUIManager().alertHttpError(...failure);
      });
  }

  /** Ends the wait for the policies. Answers whether this load was still awaited, and not a later one. */
  endLoad(load = this.m_load): boolean {
    if (!load || load !== this.m_load) return false;
    this.m_load = undefined;
    this.hideSpinner();
    return true;
  }

  /** Takes the policies away, and with them what the user has ticked. */
  clearChecked(): void {
    const list = this.getList();
    list.setMultipleSelected([]);
    list.setDataProvider(undefined);
    this.ui('notice')!.setVisible(false);
    this.ui('saveButton')!.setVisible(true);
    this.invalidateSaveButton();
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
    this.showSpinner();
    return app
      .getPolicyManager()
      .policyAcceptedContractUpdate(tracker, answer)
      .always(() => this.hideSpinner())
      .done(() => {
        const selected = app.getTracker();
        // The user may have turned to another tracker or have signed out; a renewed sign-in brings a new record.
        const isSelected = selected?.getImei() === tracker.getImei();
        (isSelected ? selected : tracker).setPolicyAccepted(answer);
        if (isSelected) this.goOn(answer);
      })
      .fail((...failure) => {
        this.invalidateSaveButton();
        app.getUIManager().alertHttpError(...failure);
      });
  }

  /** Without his consent the user can't go on with this tracker. */
  private goOn(isAccepted: boolean): void {
    const { app } = appDomain;
    if (isAccepted) {
      this.findPageContainer()?.setActivePageId('mainMenuPage');
      return;
    }
    app.setTracker(null);
    app.getUIManager().reEnterUser();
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

  /** Stands in the place of the policies, with a button that asks for them again. */
  private showNotice(textId: string): void {
    this.ui<Label>('noticeText')!.setText(Strings.get(textId));
    this.ui('notice')!.setVisible(true);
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

  private getList(): List<IPolicy> {
    return this.ui<List<IPolicy>>('list')!;
  }
}

export type IPoliciesListControl = PoliciesListControl;
