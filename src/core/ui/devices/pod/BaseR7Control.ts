import { type Outcome, relay, resolved } from '#core/base/Deferred';
import { Log } from '#core/debug/Log';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import type { Notice } from '#core/ui/common/Notice';

/** A screen for the owner of an R7. It works while its page is shown; on a phone without Bluetooth it says so. */
export abstract class BaseR7Control extends BaseUIControl {
  static {
    Classes.createClass(BaseR7Control, 'core.ui.devices.pod.BaseR7Control');
  }

  protected readonly m_log = Log.createTaggedLogger(this.shortClassName);
  /** Another one at each visit of the page. */
  private m_visit?: object;
  private m_isBegun = false;

  override onCreated(): void {
    super.onCreated();
    this.ui<Notice>('bleNotSupportedContainer')!
      .ui('retryButton')!
      .on('vclick', () => this.activate());
  }

  override remove(): void {
    this.deactivate();
    super.remove();
  }

  activate(): void {
    this.m_visit = {};
    this.whileShown(this.checkSupport())
      .done((isSupported) => {
        this.showSupport(isSupported);
        if (!isSupported) return;
        this.m_isBegun = true;
        this.begin();
      })
      .fail(() => this.showSupport(false, true));
  }

  deactivate(): void {
    this.m_visit = undefined;
    if (this.m_isBegun) this.end();
    this.m_isBegun = false;
  }

  protected onTap(id: string, job: () => void): void {
    this.ui(id)!.on('vclick', job);
  }

  /** An outcome that nobody hears of when the page was left meanwhile. */
  protected whileShown<D extends unknown[], F extends unknown[]>(outcome: Outcome<D, F>): Outcome<D, F> {
    const visit = this.m_visit;
    return relay(outcome, (tell) => {
      if (visit === this.m_visit) tell();
    });
  }

  /** How it all stands, in one line. A screen reader tells it when it changes. */
  protected tell(text: string, isProblem: boolean): void {
    const label = this.ui<Label>('summaryLabel')!;
    if (label.getText() !== text) label.setText(text);
    label.get$Dom().toggleClass('tone-good', !isProblem).toggleClass('tone-bad', isProblem);
  }

  /** Whether the phone has the Bluetooth that the control works with. */
  protected checkSupport(): Outcome<[isSupported: boolean], unknown[]> {
    return resolved(appDomain.app.getR7Bluetooth().getIsSupported());
  }

  protected abstract begin(): void;

  protected abstract end(): void;

  private showSupport(isSupported: boolean, isFailed = false): void {
    const notice = this.ui<Notice>('bleNotSupportedContainer')!;
    this.ui('mainContainer')!.setVisible(isSupported);
    if (isSupported) notice.setVisible(false);
    else notice.tell(isFailed ? [] : undefined);
  }
}
