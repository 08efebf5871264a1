import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IPage } from '#core/ui/common/IPage';
import { leadToMissing } from '#core/ui/common/more/leadToMissing';
import { Page } from '#core/ui/common/Page';
import { PinLock } from '#core/ui/common/PinLock';
import { tellReason } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import type { LumbraBindingControl } from '#core/ui/lumbra_binding/LumbraBindingControl';
import type { LumbraChooserControl } from '#core/ui/lumbra_binding/LumbraChooserControl';
import type { LumbraIgnitionControl } from '#core/ui/lumbra_binding/LumbraIgnitionControl';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';

const STEPS = ['chooser', 'ignition', 'binding'] as const;

type Step = (typeof STEPS)[number];

/** The screen on which a wireless tag is bound to the selected vehicle, step by step. */
export class TagBinding extends Page {
  static {
    Classes.createClass(TagBinding, 'products.corvane.ui.TagBinding');
  }

  /** For the service to know the tag. Until then it stays the same. */
  private readonly m_wait = new Wait(this, '#chooser');
  private readonly m_onPageChange = (page: IPage) => {
    if (page !== this && page.getId() !== PinLock.PAGE_PIN_ID) this.end();
  };

  override onCreated(): void {
    super.onCreated();
    const next = this.ui('nextButton')!;
    next.on('vclick', () => this.register());
    leadToMissing(this, next);
    this.getChooser().on(ValidatorEvent.VALIDATE, () => this.updateButton());
    this.findPageContainer()!.addCBPageChange(this.m_onPageChange);
  }

  override remove(): void {
    this.findPageContainer()!.removeCBPageChange(this.m_onPageChange);
    this.end();
    super.remove();
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  override onTrackerChanged(): void {
    this.beginVisit();
  }

  private end(): void {
    this.m_wait.end();
    this.ui<LumbraIgnitionControl>('ignition')!.stopCheck();
    this.ui<LumbraBindingControl>('binding')!.endBinding();
  }

  protected override beginVisit(): void {
    this.end();
    this.show('chooser');
    const tracker = appDomain.app.getTracker();
    if (!tracker) return;
    appDomain.app.getLumbraDevice().setBlockImei(tracker.getImei());
    this.getChooser().refresh();
    this.updateButton();
  }

  private register(): void {
    this.whenHere(this.getChooser().commit(), this.m_wait)
      .done(() => this.checkIgnition())
      .fail((...failure) => tellReason(failure));
  }

  private checkIgnition(): void {
    this.show('ignition');
    this.ui<LumbraIgnitionControl>('ignition')!
      .startCheck()
      .done(() => {
        this.show('binding');
        this.ui<LumbraBindingControl>('binding')!.beginBinding();
      });
  }

  override setWaiting(isWaiting: boolean): void {
    super.setWaiting(isWaiting);
    this.updateButton();
  }

  private show(step: Step): void {
    for (const id of STEPS) {
      this.ui(id)!.setVisible(id === step);
      this.jq(`${id}Step`).attr('aria-current', id === step ? 'step' : null);
    }
    this.ui('nextButton')!.setVisible(step === 'chooser');
  }

  private updateButton(): void {
    this.ui('nextButton')!.setDisabled(this.m_wait.getIsOn() || !this.getChooser().getIsValid());
  }

  private getChooser(): LumbraChooserControl {
    return this.ui<LumbraChooserControl>('chooser')!;
  }
}
