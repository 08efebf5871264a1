import { copyDevice } from '#core/devices/pod/copyDevice';
import type { LinkOutcome } from '#core/devices/pod/Errors';
import { R7_AUTO_UPLOAD_KEY, readChoice, saveChoice } from '#core/devices/pod/logChoices';
import { R7C_States } from '#core/devices/pod/R7C_States';
import type { R7Device } from '#core/devices/pod/R7Device';
import type { R7LogInfo } from '#core/devices/pod/R7LogInfo';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import type { Device } from '#core/net/bluetooth/le/Device';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Button } from '#core/ui/common/Button';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import { Screen } from '#core/utils/Screen';
import type { LinkState } from './explainLink';
import { listDevices } from './listDevices';
import { readOwnLink, watchOwnLink } from './ownLink';
import { POD_ACTIVITIES } from './POD_ACTIVITIES';
import { R7LogPanel } from './R7LogPanel';

const AUTO_DOWNLOAD_KEY = 'PodSimpleDebugControl_autoDownloadLog';

/** Brings a tracker's log over the application's own link, as long as its page is shown. */
export class PodSimpleDebugControl extends R7LogPanel {
  static {
    Classes.createClass(PodSimpleDebugControl, 'core.ui.devices.pod.PodSimpleDebugControl');
  }

  private readonly m_bluetooth = appDomain.app.getR7Bluetooth();
  private readonly m_connector = appDomain.app.getR7Connector();
  private readonly m_logStorage = appDomain.app.getR7LogStorage();
  private m_isAutoDownload = readChoice(AUTO_DOWNLOAD_KEY) ?? false;
  /** The user looks for another device. */
  private m_isSearching = false;
  /** The vehicle's own device, while the link works with another. */
  private m_ownDevice: R7Device | null = null;

  override onCreated(): void {
    super.onCreated();
    this.ui('changePodButton')!.on('vclick', () => this.showDevices(true, true));
    this.ui('deviceCancelButton')!.on('vclick', () => this.showDevices(false, true));
    const list = this.ui<List<Device>>('deviceList')!;
    listDevices(list, this.m_bluetooth);
    list.onChosen((found) => {
      if (this.ui('deviceListContainer')!.getVisible()) this.choose(found);
    });
  }

  /** Lets go of the tracker, unless its owner wants the link to stay. */
  finish(): void {
    this.callLater(this.stopLink);
  }

  protected override begin(): void {
    super.begin();
    this.start();
  }

  protected override end(): void {
    super.end();
    this.showDevices(false, true);
    this.finish();
  }

  protected override readLink(): LinkState {
    return readOwnLink();
  }

  protected override watch(change: typeof WatchHelper.addWatch): void {
    change('getState', this.m_connector, this.m_onState);
    watchOwnLink(change, this.refreshLater);
  }

  protected override refresh(): void {
    super.refresh();
    const isFree = this.m_activity === POD_ACTIVITIES.NONE || this.m_activity === POD_ACTIVITIES.IDLING;
    this.ui<Button>('changePodButton')!.setDisabled(!isFree);
  }

  protected override startLink(): void {
    this.followStart(this.m_connector.start());
  }

  protected override receiveLogInfo(): LinkOutcome<[R7LogInfo]> {
    return this.keepAwake(this.m_connector.executeCommand('logInfo'));
  }

  protected override onLogInfo(): void {
    if (this.m_isAutoDownload) this.download(true);
  }

  protected override downloadLog(): LinkOutcome {
    return this.keepAwake(this.m_connector.downloadLog());
  }

  protected override stopDownload(): void {
    this.m_connector.executeCommand('stopDownloadLog', false);
  }

  protected override upload(): void {
    this.m_logStorage.sendOverHttp();
  }

  protected override getAutoDownload(): boolean {
    return this.m_isAutoDownload;
  }

  protected override setAutoDownload(isOn: boolean): void {
    this.m_isAutoDownload = isOn;
    saveChoice(AUTO_DOWNLOAD_KEY, isOn);
  }

  protected override getAutoUpload(): boolean {
    return this.m_logStorage.getAutoSend();
  }

  protected override setAutoUpload(isOn: boolean): void {
    this.m_logStorage.setAutoSend(isOn);
    saveChoice(R7_AUTO_UPLOAD_KEY, isOn);
  }

  private readonly m_onState = (): void => {
    const state = this.m_connector.getState();
    if (state === R7C_States.SELECT_DEVICE_REQUIRED) this.showDevices(true);
    if (state === R7C_States.CONNECTING) this.showDevices(false);
  };

  private keepAwake<D extends unknown[]>(job: LinkOutcome<D>): LinkOutcome<D> {
    Screen.disableSleeping(true, this);
    return job.always(() => Screen.disableSleeping(false, this));
  }

  /** A list that the user has opened himself he can also close. */
  private showDevices(isVisible: boolean, isByHand = false): void {
    this.ui('deviceCancelButton')!.setVisible(isByHand);
    this.ui('deviceListContainer')!.setVisible(isVisible);
    if (isVisible === this.m_isSearching) return;
    if (isVisible && isByHand) this.search();
    if (!isVisible) this.m_bluetooth.stopScan();
  }

  private search(): void {
    const tell = (textId: string) => this.ui<Label>('searchLabel')!.setText(Strings.get(textId));
    const tellEnd = () => {
      this.m_isSearching = false;
      const isAnyFound = this.m_bluetooth.getLastScannedDevices().getLength() > 0;
      tell(isAnyFound ? '' : 'R7_NONE_NEARBY');
    };
    this.m_isSearching = true;
    tell('R7C_STATE_SCANNING');
    this.m_bluetooth.startScan().always(tellEnd);
  }

  /** The tracker keeps its key, whichever device it is taken for. */
  private choose(found: Device): void {
    const selected = this.m_connector.getSelectedDevice();
    this.m_ownDevice ??= selected;
    this.m_connector.setSelectedDevice(copyDevice(selected, found));
    this.ui<Label>('podLogInfoLabel')!.setText('');
    this.ui<List<Device>>('deviceList')!.setSelectedItem(null);
    this.showDevices(false, true);
    this.start();
  }

  private stopLink(): void {
    const own = this.m_ownDevice;
    this.m_ownDevice = null;
    // Another vehicle has brought its own.
    if (own && own.imei === appDomain.app.getTracker()?.getImei()) this.m_connector.setSelectedDevice(own);
    if (!this.m_connector.get_service_isRunning()) this.m_connector.stop();
  }
}

export type IPodSimpleDebugControl = PodSimpleDebugControl;
