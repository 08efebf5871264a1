import { Deferred, type Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import type { LumbraDevice } from '#core/lumbra_binding/LumbraDevice';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import { after, cancel, type Timer } from '#platform/clock';

/** Third step: the tag is bound, which takes the service a while. */
export class LumbraBindingControl extends BaseUIControl {
  static {
    Classes.createClass(LumbraBindingControl, 'core.ui.lumbra_binding.LumbraBindingControl');
  }

  static readonly CHECK_TIMEOUT: number = 10 * 1000;
  static readonly CHECK_COUNT: number = 40;

  static {
    Consts.copyTo(LumbraBindingControl);
  }

  private m_device?: LumbraDevice = undefined;
  /** Each tag has one of its own; a reply that was asked for another is dropped. */
  private m_step = new Deferred<[], []>();
  private m_isBinding = false;
  private m_checkCount = 0;
  private m_checkTimer?: Timer = undefined;

  override onCreated(): void {
    super.onCreated();
    this.ui('startBindingButton')!.on('vclick', () => this.start());
    this.showStatus();
  }

  override remove(): void {
    this.endBinding();
    super.remove();
  }

  /** Resolved when the tag is bound. */
  beginBinding(): Outcome<[], []> {
    this.endBinding();
    this.m_device = appDomain.app.getLumbraDevice();
    this.m_checkCount = 0;
    const comment = this.m_device.getComponent()?.prestartcomment ?? '';
    this.jq('preStartCommentLabel').text(comment).prop('hidden', !comment);
    this.showStatus();
    return this.m_step.promise();
  }

  endBinding(): void {
    this.m_device = undefined;
    this.m_step = new Deferred();
    this.stopChecks();
  }

  private start(): void {
    const { m_device: device, m_step: step } = this;
    if (!device || this.m_isBinding) return;
    this.m_isBinding = true;
    this.m_checkCount = 0;
    this.showStatus();
    device
      .bindStart()
      .done(() => {
        if (step === this.m_step) this.planCheck(device);
      })
      .fail(() => {
        if (step !== this.m_step) return;
        const text = Strings.get('BINDING_START_ERROR_MESSAGE');
        appDomain.app.getUIManager().alert(text, Strings.get('ERROR'));
        this.stopChecks();
      });
  }

  private planCheck(device: LumbraDevice): void {
    if (this.m_checkCount === LumbraBindingControl.CHECK_COUNT) this.stopChecks();
    else this.m_checkTimer = after(LumbraBindingControl.CHECK_TIMEOUT, () => this.check(device));
  }

  private check(device: LumbraDevice): void {
    const step = this.m_step;
    this.m_checkCount++;
    device
      .checkIsBound()
      .done(({ isFinished, isFailed }) => {
        if (step !== this.m_step) return;
        if (isFinished || isFailed) this.stopChecks();
        else this.planCheck(device);
        if (isFinished) step.resolve();
      })
      .fail(() => {
        if (step === this.m_step) this.planCheck(device);
      });
  }

  private stopChecks(): void {
    cancel(this.m_checkTimer);
    this.m_checkTimer = undefined;
    this.m_isBinding = false;
    this.showStatus();
  }

  private showStatus(): void {
    const { isFinished = false, isFailed = false } = this.m_device?.getIsBound() ?? {};
    const isOver = isFailed || this.m_checkCount === LumbraBindingControl.CHECK_COUNT;
    const hasFailed = !this.m_isBinding && !isFinished && isOver;
    const textId = hasFailed ? 'FAILED' : isFinished && !this.m_isBinding ? 'BOUND' : 'NOT_BOUND';
    this.jq('infoContainer').prop('hidden', this.m_isBinding || !this.m_device);
    this.jq('bindingStatusLabel').text(this.m_device ? Strings.get(`BINDING_STATUS_${textId}`) : '');
    this.jq('bindingFailedLabel').prop('hidden', !hasFailed);
    this.ui('tinySpinner')!.setVisible(this.m_isBinding);
    this.ui<Button>('startBindingButton')!.setDisabled(this.m_isBinding || !this.m_device || isFinished);
  }
}

export type ILumbraBindingControl = LumbraBindingControl;
