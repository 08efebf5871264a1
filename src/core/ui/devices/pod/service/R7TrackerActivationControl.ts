/*
 * Supplies the steps of `R7Activation` through the phone's background service: bringing it up,
 * checking and selecting the device, and starting and stopping the link. The class holds no state
 * besides the service, and the order of the steps lies with the base class.
 */
import { type Outcome, resolved, when } from '#core/base/Deferred';
import type { ServiceOutcome } from '#core/devices/pod/service/IR7BluetoothService';
import { selectTracker } from '#core/devices/pod/service/selectTracker';
import { stopService } from '#core/devices/pod/service/stopService';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { R7Activation } from '#core/ui/devices/pod/R7Activation';

/** Activates the selected vehicle's R7 over the link that the phone's background service keeps. */
export class R7TrackerActivationControl extends R7Activation {
  static {
    Classes.createClass(R7TrackerActivationControl, 'core.ui.devices.pod.service.R7TrackerActivationControl');
  }

  private readonly m_service = appDomain.app.getR7BluetoothService!();

  protected override checkSupport(): ServiceOutcome<[isSupported: boolean]> {
    return this.m_service.checkSupportBLE();
  }

  protected override getIsBluetoothOn(): boolean {
    return this.m_service.get_b_isEnabled();
  }

  protected override watchBluetooth(change: typeof WatchHelper.addWatch): void {
    change('get_b_isEnabled', this.m_service, this.showBluetooth);
  }

  protected override startService(): ServiceOutcome {
    // Once the service is up, the periodic fetching (interval 0) and the automatic sending of the
    // log are both switched off, and the step succeeds when both calls have. Unlike the function
    // `startService` used by the panels, this method doesn't tell the user of a failure itself.
    return this.m_service
      .service_init()
      .then(() =>
        when(this.m_service.r7c_setAutoDownloadLogInterval(0), this.m_service.ls_setAutoSend(false)),
      );
  }

  protected override checkBluetooth(): Outcome<[], never> {
    // Succeeds at once and cannot fail, so this step never holds up the activation.
    return resolved();
  }

  protected override getIsDeviceSelected(): boolean {
    // Compared by IMEI, so a device still selected for another vehicle doesn't count.
    return this.m_service.get_r7c_selectedDevice()?.imei === appDomain.app.getTracker()?.getImei();
  }

  protected override selectDevice(): ServiceOutcome {
    return selectTracker(this.m_service);
  }

  protected override startLink(): ServiceOutcome {
    return this.m_service.r7c_start();
  }

  protected override stopLink(): Outcome {
    return stopService(this.m_service);
  }
}
