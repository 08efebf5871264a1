import { resolved } from '#core/base/Deferred';
import type { LinkOutcome } from '#core/devices/pod/Errors';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { R7Activation } from './R7Activation';

/** Activates the selected vehicle's R7 over the link that the application keeps itself. */
export class PodActivationControl extends R7Activation {
  static {
    Classes.createClass(PodActivationControl, 'core.ui.devices.pod.PodActivationControl');
  }

  private readonly m_bluetooth = appDomain.app.getR7Bluetooth();
  private readonly m_connector = appDomain.app.getR7Connector();

  protected override getIsBluetoothOn(): boolean {
    return this.m_bluetooth.getIsEnabled();
  }

  protected override watchBluetooth(change: typeof WatchHelper.addWatch): void {
    change('getIsEnabled', this.m_bluetooth, this.showBluetooth);
  }

  /** The log comes over when the tracker works. */
  protected override startService(): LinkOutcome {
    this.m_connector.setAutoDownloadLogInterval(0);
    appDomain.app.getR7LogStorage().setAutoSend(true);
    return this.m_connector.service_start();
  }

  protected override checkBluetooth(): LinkOutcome<unknown[]> {
    return this.m_bluetooth.initialize();
  }

  /** The application selects the R7 with its vehicle. */
  protected override getIsDeviceSelected(): boolean {
    return true;
  }

  protected override selectDevice(): LinkOutcome {
    return resolved();
  }

  protected override startLink(): LinkOutcome {
    return this.m_connector.start();
  }

  protected override stopLink(): LinkOutcome {
    return this.m_connector.service_stop();
  }
}

export type IPodActivationControl = PodActivationControl;
