import { Deferred, type Outcome } from '#core/base/Deferred';
import type { LumbraDevice } from '#core/lumbra_binding/LumbraDevice';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';

/** Second step: the ignition has to be on. */
export class LumbraIgnitionControl extends BaseUIControl {
  static {
    Classes.createClass(LumbraIgnitionControl, 'core.ui.lumbra_binding.LumbraIgnitionControl');
  }

  private m_device?: LumbraDevice;
  private m_step = new Deferred<[], []>();

  override onCreated(): void {
    super.onCreated();
    this.ui('checkIgnitionButton')!.on('vclick', () => this.check());
    this.showState();
  }

  /** Resolved when a check finds the ignition on. */
  startCheck(): Outcome<[], []> {
    this.stopCheck();
    this.m_device = appDomain.app.getLumbraDevice();
    this.m_step = new Deferred();
    this.showState();
    return this.m_step.promise();
  }

  stopCheck(): void {
    this.m_device = undefined;
  }

  private check(): void {
    const device = this.m_device;
    if (!device) return;
    const step = this.m_step;
    this.setChecking(true);
    device
      .checkIsIgnitionStarted()
      .always(() => {
        this.setChecking(false);
        this.showState();
      })
      .done((isOn) => {
        if (isOn && device === this.m_device) step.resolve();
      });
  }

  private setChecking(isChecking: boolean): void {
    this.ui('tinySpinner')!.setVisible(isChecking);
    this.ui<Button>('checkIgnitionButton')!.setDisabled(isChecking);
  }

  private showState(): void {
    const isOn = this.m_device?.getIsIgnitionStarted();
    const text = this.m_device ? Strings.get(isOn ? 'IGNITION_ON' : 'IGNITION_OFF') : '';
    this.jq('ignitionStatusLabel').text(text);
    this.jq('ignitionStatusIcon').attr('data-color', this.m_device ? (isOn ? 'green' : 'red') : 'grey');
  }
}

export type ILumbraIgnitionControl = LumbraIgnitionControl;
