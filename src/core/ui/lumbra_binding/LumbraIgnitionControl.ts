import { Deferred, type Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { Wait } from '#core/ui/common/Wait';

/** Second step: the ignition has to be on. */
export class LumbraIgnitionControl extends BaseUIControl {
  static {
    Classes.createClass(LumbraIgnitionControl, 'core.ui.lumbra_binding.LumbraIgnitionControl');
  }

  /** From its start until it is stopped. */
  private m_step?: Deferred<[], []>;
  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    this.ui('checkIgnitionButton')!.on('vclick', () => this.check());
    this.showState();
  }

  /** Resolved when a check finds the ignition on. */
  startCheck(): Outcome<[], []> {
    this.stopCheck();
    this.m_step = new Deferred();
    this.showState();
    return this.m_step.promise();
  }

  stopCheck(): void {
    this.m_wait.end();
    this.m_step = undefined;
  }

  private check(): void {
    const step = this.m_step;
    if (!step) return;
    this.m_wait
      .follow(appDomain.app.getLumbraDevice().checkIsIgnitionStarted())
      .always(() => this.showState())
      .done((isOn) => void (isOn && step.resolve()));
  }

  override setWaiting(isWaiting: boolean): void {
    this.ui('tinySpinner')!.setVisible(isWaiting);
    this.ui('checkIgnitionButton')!.setDisabled(isWaiting);
  }

  private showState(): void {
    const isOn = this.m_step && appDomain.app.getLumbraDevice().getIsIgnitionStarted();
    const text = this.m_step ? Strings.get(isOn ? 'IGNITION_ON' : 'IGNITION_OFF') : '';
    this.jq('ignitionStatusLabel').text(text);
    this.jq('ignitionStatusIcon').attr('data-color', this.m_step ? (isOn ? 'green' : 'red') : 'grey');
  }
}

export type ILumbraIgnitionControl = LumbraIgnitionControl;
