import type { Outcome } from '#core/base/Deferred';
import type { LinkFailure } from '#core/devices/pod/Errors';
import { R7C_States } from '#core/devices/pod/R7C_States';
import type { R7LogInfo } from '#core/devices/pod/R7LogInfo';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { HVMath } from '#core/math/HVMath';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Button } from '#core/ui/common/Button';
import type { Label } from '#core/ui/common/Label';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { showOneOf } from '#core/ui/common/more/showOneOf';
import { format } from '#core/utils/format';
import { Task } from '#core/utils/Task';
import { after } from '#platform/clock';
import { BaseR7Control } from './BaseR7Control';
import { isTapRequired, type LinkState } from './explainLink';
import { ACTIVITY_OF_STATUS, POD_ACTIVITIES } from './POD_ACTIVITIES';
import { showLog } from './showLog';
import { wasStopped } from './wasStopped';

const { CONNECTING, CONNECTING_IDLE } = R7C_States;
const { IDLING, LOG_INFO, DOWNLOADING_LOG } = POD_ACTIVITIES;

/** So long the panel tells that it has asked how full the tracker's log is, in milliseconds. */
const LOG_INFO_TIME = 500;

type Job<D extends unknown[] = unknown[]> = Outcome<D, [error: LinkFailure]>;

const toKb = (bytes: number): number => HVMath.iround(bytes / 1024);

const showError = (text: string): void => void appDomain.app.getUIManager().alert(text, Strings.get('ERROR'));

/** An engineer's panel for a tracker's log: how it comes to the phone, and goes on to the service. */
export abstract class R7LogPanel extends BaseR7Control {
  static {
    Classes.createClass(R7LogPanel, 'core.ui.devices.pod.R7LogPanel');
  }

  /** How often the panel asks how full the tracker's log is, in milliseconds. */
  static readonly UPDATE_LOG_INFO_TIMEOUT = 10_000;

  /** What the tracker may be doing when a download is asked for. */
  protected readonly m_downloadWhile: readonly POD_ACTIVITIES[] = [IDLING];
  private m_isReading = false;
  /** The panel's own download; a background service tells of it only a moment later. */
  private m_isDownloading = false;
  protected m_activity: POD_ACTIVITIES = POD_ACTIVITIES.NONE;
  private readonly m_logInfoTask = new Task({
    func: () => this.readLogInfo(),
    timeout: R7LogPanel.UPDATE_LOG_INFO_TIMEOUT,
  });

  override onCreated(): void {
    super.onCreated();
    const onSwitch = (id: string, job: (isOn: boolean) => void) =>
      this.ui(id)!.on('change', () => job(this.ui<Checkbox>(id)!.getSelected()));
    this.onTap('startDownloadLogButton', () => this.download());
    this.onTap('stopDownloadLogButton', () => {
      this.ui<Button>('stopDownloadLogButton')!.setDisabled(true);
      this.stopDownload();
    });
    this.onTap('tryPodStartButton', () => this.start());
    this.onTap('uploadLogNowButton', () => this.upload());
    onSwitch('autoDownloadLogCB', (isOn) => this.setAutoDownload(isOn));
    onSwitch('autoUploadLogCB', (isOn) => this.setAutoUpload(isOn));
  }

  /** Several calls in one go start once. */
  start(): void {
    this.ui('startFailedContainer')!.setVisible(false);
    this.callLater(this.startLink);
  }

  protected override begin(): void {
    this.m_isReading = false;
    this.watch(WatchHelper.addWatch);
    this.refresh();
    this.refreshSwitches();
  }

  protected override end(): void {
    this.m_logInfoTask.stop();
    this.watch(WatchHelper.removeWatch);
  }

  protected abstract readLink(): LinkState;

  /** Adds or removes what follows the log. */
  protected abstract watch(change: typeof WatchHelper.addWatch): void;

  protected abstract startLink(): void;

  protected abstract receiveLogInfo(): Job<[R7LogInfo]>;

  /** The tracker has told how full its log is. */
  protected onLogInfo(): void {}

  protected abstract downloadLog(): Job;

  protected abstract stopDownload(): void;

  protected abstract upload(): void;

  protected abstract getAutoDownload(): boolean;

  protected abstract setAutoDownload(isOn: boolean): void;

  protected abstract getAutoUpload(): boolean;

  protected abstract setAutoUpload(isOn: boolean): void;

  protected readonly refreshLater = (): void => this.callLater(this.refresh);

  protected readonly refreshSwitches = (): void => {
    this.ui<Checkbox>('autoDownloadLogCB')!.setSelected(this.getAutoDownload());
    this.ui<Checkbox>('autoUploadLogCB')!.setSelected(this.getAutoUpload());
  };

  /** As soon as there is a link, the panel asks how full the tracker's log is. */
  protected followStart(started: Job): void {
    this.whileShown(started)
      .done(() => this.m_logInfoTask.start(true))
      .fail((error) => this.offerStart(error));
  }

  protected stopLogInfo(): void {
    this.m_logInfoTask.stop();
  }

  protected refresh(): void {
    const { state, storageState, totalSize } = this.readLink();
    const activity = this.findActivity();
    if (activity !== this.m_activity) this.m_log.trace(`setPodActivity: ${activity}`);
    this.m_activity = activity;
    const show = (id: string, textId: string) =>
      this.ui<Label>(id)!.setText(Strings.get(textId, { idIfNotFound: true }));
    // Who waits long for a tracker is still connecting to it.
    show('r7cStateLabel', `R7C_STATE_${state === CONNECTING_IDLE ? CONNECTING : state}`);
    show('podActivityLabel', `POD_ACTIVITY_${activity}`);
    this.updateDownloadButtons(activity);
    showLog(this, storageState, totalSize);
  }

  /** Whoever fetches the log by hand hears why it did not come. */
  protected download(isSilent = false): void {
    const tellDownloading = (isDownloading: boolean) => {
      this.m_isDownloading = isDownloading;
      this.refresh();
    };
    tellDownloading(true);
    const download = this.downloadLog().always(() => tellDownloading(false));
    this.whileShown(download).fail((error) => {
      this.offerStart(error);
      if (isSilent || wasStopped(error)) return;
      const textId = error.getCategory() === 'bluetooth' ? 'POD_COMMAND_BT_ERROR' : 'POD_COMMAND_ERROR';
      showError(format(Strings.get(textId), { error }));
    });
  }

  /** Where there is no link, or none any more, the user can start it anew. */
  private offerStart(error: LinkFailure): void {
    this.m_log.error(`error: ${error}`);
    if (wasStopped(error) || this.readLink().status !== 'STOPPED') return;
    const textId = isTapRequired(error) ? 'R7_TAP_REQUIRED' : 'POD_START_ERROR';
    this.ui<Label>('startFailedLabel')!.setText(Strings.get(textId));
    this.ui('startFailedContainer')!.setVisible(true);
  }

  private updateDownloadButtons(activity: POD_ACTIVITIES): void {
    const isDownloading = activity === DOWNLOADING_LOG;
    const start = this.ui<Button>('startDownloadLogButton')!;
    const stop = this.ui<Button>('stopDownloadLogButton')!;
    if (!isDownloading) start.setDisabled(!this.m_downloadWhile.includes(activity));
    showOneOf(isDownloading, stop, start);
  }

  private findActivity(): POD_ACTIVITIES {
    const { isDownloading, status } = this.readLink();
    if (isDownloading || this.m_isDownloading) return DOWNLOADING_LOG;
    return this.m_isReading ? LOG_INFO : ACTIVITY_OF_STATUS[status];
  }

  private readLogInfo(): Outcome | undefined {
    if (this.findActivity() !== IDLING) return undefined;
    const tellReading = (isReading: boolean) => {
      this.m_isReading = isReading;
      this.refresh();
    };
    tellReading(true);
    return this.whileShown(this.receiveLogInfo())
      .done(({ usedSize, sentAndAcknowledged, areaLogSize }) => {
        const sizes = { used: toKb(usedSize - sentAndAcknowledged), total: toKb(areaLogSize) };
        this.ui<Label>('podLogInfoLabel')!.setText(format(Strings.get('POD_LOG_INFO_TEMPLATE'), sizes));
        after(LOG_INFO_TIME, () => tellReading(false));
        this.onLogInfo();
      })
      .fail((error) => {
        tellReading(false);
        this.offerStart(error);
      });
  }
}
