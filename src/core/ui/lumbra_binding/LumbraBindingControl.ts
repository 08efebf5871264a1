import { Deferred, type Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import type { LumbraBindingStatus } from '#core/lumbra_binding/LumbraDevice';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import { showText } from '#core/ui/common/showText';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import { after, cancel, type Timer } from '#platform/clock';

type Status = 'NO_TAG' | 'NOT_BOUND' | 'BINDING' | 'FAILED' | 'BOUND';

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

  private m_step = new Deferred<[], []>();
  /** For a reply about this tag; nobody hears of one about another. */
  private readonly m_wait = new Wait(this);
  private m_checkCount = 0;
  private m_checkTimer?: Timer;

  override onCreated(): void {
    super.onCreated();
    this.ui('startBindingButton')!.on('vclick', () => this.start());
    this.showStatus('NO_TAG');
  }

  override remove(): void {
    this.endBinding();
    super.remove();
  }

  /** Resolved when the tag is bound. */
  beginBinding(): Outcome<[], []> {
    this.endBinding();
    const device = getDevice();
    showText(this.jq('preStartCommentLabel'), device.getComponent()?.prestartcomment);
    this.showStatus(findEnd(device.getIsBound()) ?? 'NOT_BOUND');
    return this.m_step.promise();
  }

  endBinding(): void {
    this.m_wait.end();
    this.m_step = new Deferred();
    this.showStatus('NO_TAG');
  }

  private start(): void {
    this.m_checkCount = 0;
    this.showStatus('BINDING');
    this.m_wait
      .follow(getDevice().bindStart())
      .done(() => this.planCheck())
      .fail(() => {
        tellUser('BINDING_START_ERROR_MESSAGE', 'ERROR');
        this.showStatus('NOT_BOUND');
      });
  }

  private planCheck(): void {
    if (this.m_checkCount === LumbraBindingControl.CHECK_COUNT) this.showStatus('FAILED');
    else this.m_checkTimer = after(LumbraBindingControl.CHECK_TIMEOUT, () => this.check());
  }

  private check(): void {
    this.m_checkCount++;
    this.m_wait
      .follow(getDevice().checkIsBound())
      .done((state) => {
        const end = findEnd(state);
        if (end) this.showStatus(end);
        else this.planCheck();
        if (end === 'BOUND') this.m_step.resolve();
      })
      .fail(() => this.planCheck());
  }

  private showStatus(status: Status): void {
    const [isBinding, isFailed] = [status === 'BINDING', status === 'FAILED'];
    if (!isBinding) cancel(this.m_checkTimer);
    this.jq('infoContainer').prop('hidden', isBinding || status === 'NO_TAG');
    this.jq('bindingStatusLabel').text(Strings.get(`BINDING_STATUS_${isBinding ? 'NOT_BOUND' : status}`));
    this.jq('bindingFailedLabel').prop('hidden', !isFailed);
    this.ui('tinySpinner')!.setVisible(isBinding);
    this.ui<Button>('startBindingButton')!.setDisabled(status !== 'NOT_BOUND' && !isFailed);
  }
}

const getDevice = () => appDomain.app.getLumbraDevice();

const findEnd = (state?: LumbraBindingStatus): 'BOUND' | 'FAILED' | undefined =>
  state?.isFinished ? 'BOUND' : state?.isFailed ? 'FAILED' : undefined;

export type ILumbraBindingControl = LumbraBindingControl;
