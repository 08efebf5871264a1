import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { PageMove } from '#core/ui/common/IPage';
import { IValidatable } from '#core/ui/common/IValidatable';
import { judgeWithChildren } from '#core/ui/common/more/judgeWithChildren';
import { Page } from '#core/ui/common/Page';
import { stopEvent } from '#core/ui/common/touch';
import { after } from '#platform/clock';
import type { WizardManager } from './WizardManager';

/** Milliseconds in which a page is left, whoever leads its user on. */
const LEAVING_TIME = 1000;

/** A step of a wizard. Its "nextButton" leads on once all that has to be valid on the page is. */
export class WizardPage extends BaseValidatable(Page) {
  static {
    Classes.createClass(WizardPage, 'core.ui.wizard.WizardPage');
  }

  protected m_wizardManager?: WizardManager;
  protected m_validIsRequired = true;
  private m_children: readonly IValidatable[] = [];

  override onCreated(): void {
    super.onCreated();
    this.m_children = this.findUI(':not([data-validate-warning="true"])').filter((control) =>
      Classes.is(control, IValidatable),
    );
    judgeWithChildren(this);
    this.ui('nextButton')!.on('vclick', () => this.onNextPress());
    this.ui('backButton')?.on('vclick', stopEvent);
  }

  getWizardManager(): WizardManager | undefined {
    return this.m_wizardManager;
  }

  setWizardManager(wizardManager: WizardManager): void {
    this.m_wizardManager = wizardManager;
  }

  /** Whether the user has to fill in the page before he can go on. */
  getValidIsRequired(): boolean {
    return this.m_validIsRequired;
  }

  setValidIsRequired(validIsRequired: boolean): void {
    this.m_validIsRequired = validIsRequired;
    this.validate();
  }

  getIsDataValid(): boolean {
    return this.getIsValid();
  }

  /** The way back leads through the history, whatever is set here. */
  setPrevPageId(_pageId: string | undefined): void {}

  override getIsPushInHistory(): boolean {
    return !this.m_wizardManager?.getIsBackPressToMainPage();
  }

  override doValidate(): boolean {
    return this.m_children.every((child) => child.getIsValid());
  }

  override setIsValid(isValid: boolean, fire?: boolean): void {
    super.setIsValid(isValid, fire);
    this.ui('nextButton')!.setDisabled(this.m_validIsRequired && !isValid);
  }

  override activate(move: PageMove = {}): Outcome {
    this.validate();
    this.setResting(false);
    return super.activate(move);
  }

  /** On the last page the wizard may have to commit first. */
  override goToPage(pageId?: string, move?: PageMove): boolean {
    const goOn = () => pageId !== undefined && super.goToPage(pageId, move);
    const manager = this.m_wizardManager;
    const isLast = manager?.getPages().toArray().at(-1) === this;
    if (!isLast || !manager.getIsCommitAfterLastPage()) return goOn();
    this.showSpinner();
    this.setResting(true);
    const commit = manager
      .commit()
      .always(() => this.hideSpinner())
      .done(() => after(LEAVING_TIME, () => this.setResting(false)))
      .fail(() => this.setResting(false));
    this.whenHere(commit).done(goOn);
    return true;
  }

  /** Takes what the user has filled in into the result of the wizard, each time he goes on. */
  protected doCommit(): void {}

  private onNextPress(): void {
    this.showSpinner();
    this.doCommit();
    this.goToNextPage();
    this.hideSpinner();
  }

  private setResting(isResting: boolean): void {
    this.jq('nextButton').prop('inert', isResting);
  }
}

export type IWizardPage = WizardPage;
