import { type Outcome, when } from '#core/base/Deferred';
import type { ServiceOutcome, ServiceVersionInfo } from '#core/devices/pod/service/IR7BluetoothService';
import type { ServiceError } from '#core/devices/pod/service/ServiceError';
import { selectTracker } from '#core/devices/pod/service/selectTracker';
import { stopService } from '#core/devices/pod/service/stopService';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { LinkState } from '#core/ui/devices/pod/explainLink';
import { R7Panel, type Report } from '#core/ui/devices/pod/R7Panel';

/** The panel for the link that the phone's background service keeps, also when the application is closed. */
export class R7BluetoothServiceControl extends R7Panel {
  static {
    Classes.createClass(R7BluetoothServiceControl, 'core.ui.devices.pod.service.R7BluetoothServiceControl');
  }

  private readonly m_service = appDomain.app.getR7BluetoothService!();

  protected override checkSupport(): ServiceOutcome<[isSupported: boolean]> {
    return this.m_service.checkSupportBLE();
  }

  /** A service that runs may still work with another vehicle's tracker. */
  protected override begin(): void {
    super.begin();
    if (this.getIsRunning()) this.start();
  }

  protected override getIsRunning(): boolean {
    return this.m_service.get_service_isRunning();
  }

  protected override readLink(): LinkState {
    const service = this.m_service;
    const device = service.get_r7c_selectedDevice();
    const isOwn = device?.imei === appDomain.app.getTracker()?.getImei();
    return {
      isBluetoothOn: service.get_b_isEnabled(),
      isOutOfReach: false,
      isTapRequired: false,
      status: service.get_r7c_status(),
      downloadError: service.get_r7c_lastDownloadLogError(),
      storageState: service.get_ls_lsState(),
      sendError: service.get_ls_lastSendError(),
      deviceName: (isOwn && device?.name) || null,
      lastDownloadTime: service.get_r7c_lastDownloadLogTime(),
      lastSendTime: service.get_ls_lastSendTime(),
      totalSize: service.get_ls_totalSize(),
    };
  }

  protected override watch(change: typeof WatchHelper.addWatch): void {
    change('get_service_isRunning', this.m_service, this.refreshSwitch);
    for (const name of [
      'get_b_isEnabled',
      'get_ls_lsState',
      'get_ls_totalSize',
      'get_ls_lastSendTime',
      'get_ls_lastSendError',
      'get_r7c_selectedDevice',
      'get_r7c_status',
      'get_r7c_lastDownloadLogTime',
      'get_r7c_lastDownloadLogError',
    ] as const)
      change(name, this.m_service, this.refreshLater);
  }

  protected override startLink(): Outcome {
    return this.m_service
      .service_init()
      .done(() => this.linkTracker())
      .fail((error) => {
        this.m_log.error(`cannot start the service: ${error.message}`);
        appDomain.app.getUIManager().alert(Strings.get('CANNOT_START_SERVICE'), Strings.get('ERROR'));
      });
  }

  protected override stopLink(): Outcome {
    return stopService(this.m_service);
  }

  /** Only a browser asks which device is the tracker, and it has no such service. */
  protected override chooseTracker(): void {}

  protected override readReport(): Outcome<[Report], [error: ServiceError]> {
    return this.m_service.service_logText().then((text) => ({ subject: 'r7 android logs', text }));
  }

  protected override eraseLog(): void {
    this.tellResult(this.m_service.r7c_eraseLog().then(() => 'OK'));
  }

  protected override readVersion(): Outcome<[ServiceVersionInfo], [error: ServiceError]> {
    return this.m_service.r7c_receiveVersion();
  }

  protected override sendFrame(frame: string): ServiceOutcome {
    return this.m_service.r7c_sendFrame(frame);
  }

  private linkTracker(): void {
    const service = this.m_service;
    selectTracker(service)
      .then(() =>
        when(
          service.r7c_setAutoDownloadLogInterval(R7Panel.DOWNLOAD_LOG_INTERVAL),
          service.ls_setAutoSend(true),
        ),
      )
      .then(() => service.r7c_start())
      .done(() => this.m_log.trace('onStarted'))
      .fail((error) => this.m_log.error(`onStartFailed error: ${error}`));
  }
}

export type IR7BluetoothServiceControl = R7BluetoothServiceControl;
