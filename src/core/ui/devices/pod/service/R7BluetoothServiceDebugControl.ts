/*
 * Drives the phone's background service by hand: buttons start and stop it, and the steps for the
 * log that `R7LogPanel` leaves open become calls of the service. What the panel shows isn't stored
 * here but read from the service at each refresh, and the watches bring such refreshes about.
 * Starting goes from the service to the choice of the tracker and then to the link, each step
 * waiting for the one before.
 */
import type { R7LogInfo } from '#core/devices/pod/R7LogInfo';
import type { ServiceOutcome } from '#core/devices/pod/service/IR7BluetoothService';
import { selectTracker } from '#core/devices/pod/service/selectTracker';
import { stopService } from '#core/devices/pod/service/stopService';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Button } from '#core/ui/common/Button';
import { showOneOf } from '#core/ui/common/more/showOneOf';
import {
  type Explanation,
  explainBluetooth,
  explainServer,
  explainTracker,
  type LinkState,
} from '#core/ui/devices/pod/explainLink';
import { explainOnTap, showLinkChain, showLinkDetails } from '#core/ui/devices/pod/linkChain';
import { POD_ACTIVITIES } from '#core/ui/devices/pod/POD_ACTIVITIES';
import { R7LogPanel } from '#core/ui/devices/pod/R7LogPanel';
import { readServiceLink, watchServiceLink } from './serviceLink';
import { startService } from './startService';

const { IDLING, LOG_INFO, BUSY, DOWNLOADING_LOG } = POD_ACTIVITIES;

/** Lets an engineer start and stop the phone's background service, and bring a tracker's log over its link. */
export class R7BluetoothServiceDebugControl extends R7LogPanel {
  static {
    Classes.createClass(
      R7BluetoothServiceDebugControl,
      'core.ui.devices.pod.service.R7BluetoothServiceDebugControl',
    );
  }

  /** How often the service fetches the log by itself, in milliseconds. */
  static readonly DOWNLOAD_LOG_INTERVAL = 30_000;

  protected override readonly m_downloadWhile = [IDLING, LOG_INFO, BUSY, DOWNLOADING_LOG];
  private readonly m_service = appDomain.app.getR7BluetoothService!();

  override onCreated(): void {
    super.onCreated();
    this.ui('startServiceButton')!.on('vclick', () => this.start());
    this.ui('stopServiceButton')!.on('vclick', () => this.stop());
    // Wraps an explanation in a function that reads the link when it is called, so a tap tells how
    // the part stands at that moment and not how it stood when the panel was created.
    const tell = (explain: (link: LinkState) => Explanation) => () =>
      Strings.get(explain(this.readLink()).textId);
    explainOnTap(this, {
      bluetoothContainer: tell(explainBluetooth),
      connectBlockContainer: tell(explainTracker),
      serverContainer: tell(explainServer),
    });
  }

  stop(): void {
    const button = this.ui<Button>('stopServiceButton')!;
    // Disabled until the service has answered, so that a second tap can't send another stop
    // meanwhile. `always` enables the button again after a failure too; with `done` it would stay
    // dead.
    button.setDisabled(true);
    this.stopLogInfo();
    stopService(this.m_service).always(() => button.setDisabled(false));
  }

  protected override checkSupport(): ServiceOutcome<[isSupported: boolean]> {
    return this.m_service.checkSupportBLE();
  }

  /** A service that runs may still work with another vehicle's tracker. */
  protected override begin(): void {
    super.begin();
    if (this.m_service.get_service_isRunning()) this.start();
  }

  protected override readLink(): LinkState {
    return readServiceLink(this.m_service);
  }

  protected override watch(change: typeof WatchHelper.addWatch): void {
    // The link and the running flag decide what `refresh` draws. The two settings below concern
    // just the switches, whose positions come from `getAutoDownload` and `getAutoUpload`.
    watchServiceLink(this.m_service, change, this.refreshLater);
    change('get_service_isRunning', this.m_service, this.refreshLater);
    change('get_ls_isAutoSend', this.m_service, this.refreshSwitches);
    change('get_r7c_autoDownloadLogInterval', this.m_service, this.refreshSwitches);
  }

  protected override refresh(): void {
    super.refresh();
    const link = this.readLink();
    showLinkChain(this, link);
    showLinkDetails(this, link);
    // Of the two buttons the one that fits is shown: stop while the service runs, start while it
    // doesn't. The content is visible only while it runs.
    const isRunning = this.m_service.get_service_isRunning();
    showOneOf(isRunning, this.ui('stopServiceButton')!, this.ui('startServiceButton')!);
    this.ui('contentContainer')!.setVisible(isRunning);
  }

  protected override startLink(): void {
    const button = this.ui<Button>('startServiceButton')!;
    button.setDisabled(true);
    // Holds the service's own start, apart from the tracker's. When it fails, the button is
    // enabled again, the log gets the message, and no tracker is selected.
    const started = startService(this.m_service)
      .always(() => button.setDisabled(false))
      .fail((error) => this.m_log.error(`cannot start the service: ${error.message}`));
    // `followStart` gets the outcome of the selection and the link's start together, so a failure
    // of either reaches it. `r7c_start` is called after the selection has succeeded, since the
    // link needs its tracker first.
    this.whileShown(started).done(() =>
      this.followStart(selectTracker(this.m_service).then(() => this.m_service.r7c_start())),
    );
  }

  protected override receiveLogInfo(): ServiceOutcome<[R7LogInfo]> {
    return this.m_service.r7c_receiveLogInfo();
  }

  protected override downloadLog(): ServiceOutcome {
    return this.m_service.r7c_downloadLog();
  }

  protected override stopDownload(): void {
    this.m_service.r7c_stopDownloadLog();
  }

  protected override upload(): void {
    this.m_service.ls_sendOverHttp();
  }

  protected override getAutoDownload(): boolean {
    // The service has no separate flag for this: an interval of 0 means off and anything above it
    // on. So an interval set elsewhere, of whatever length, also shows as on.
    return this.m_service.get_r7c_autoDownloadLogInterval() > 0;
  }

  protected override setAutoDownload(isOn: boolean): void {
    // The counterpart of `getAutoDownload`: on writes 30,000, which reads back as on because
    // 30,000 > 0, and off writes 0, which reads back as off.
    this.m_service.r7c_setAutoDownloadLogInterval(
      isOn ? R7BluetoothServiceDebugControl.DOWNLOAD_LOG_INTERVAL : 0,
    );
  }

  protected override getAutoUpload(): boolean {
    return this.m_service.get_ls_isAutoSend();
  }

  protected override setAutoUpload(isOn: boolean): void {
    this.m_service.ls_setAutoSend(isOn);
  }
}

export type IR7BluetoothServiceDebugControl = R7BluetoothServiceDebugControl;
