import { Log } from '#core/debug/Log';
import type { R7Parameter } from '#core/devices/pod/R7Parameter';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import type { TextInput } from '#core/ui/common/TextInput';
import type { LogControl } from '#core/ui/log/LogControl';
import type { FileChooser } from '#core/ui/pickers/FileChooser';
import { Screen } from '#core/utils/Screen';
import { CANCELLED } from '#platform/chooseFile';
import { importFile } from '#platform/importFile';
import { composeMail } from '#platform/mail';
import { settings } from '#platform/settings';
import { createDebugRequests } from './debugRequests';
import { ManualLink } from './ManualLink';
import type { PodParameterControl } from './PodParameterControl';
import { readFirmware } from './readFirmware';
import { showLog } from './showLog';

const FIRMWARE = '.bin';

/** What lies in the place above the log, one at a time. */
const PANELS = ['workContainer', 'fileContainer', 'parameterContainer'] as const;

const describeParameter = (parameter: R7Parameter): string => `parameter info: ${parameter.toString(true)}`;

/** Lets an engineer send a tracker each request by hand, and shows him every frame. */
export class PodDebugControl extends ManualLink {
  static {
    Classes.createClass(PodDebugControl, 'core.ui.devices.pod.PodDebugControl');
  }

  static readonly TAG = 'PodDebugControl';

  private readonly m_logStorage = appDomain.app.getR7LogStorage();
  private m_needToRestart = false;

  override onCreated(): void {
    super.onCreated();
    this.bindRequests();
    this.bindFirmware();
    this.bindParameters();
    this.bindLog();
  }

  start(): void {
    this.activate();
  }

  finish(): void {
    this.deactivate();
  }

  /** Answers whether there was something to close. */
  handleBack(): boolean {
    const isChoosingFile = this.ui('fileContainer')!.getVisible();
    if (isChoosingFile) this.showPanel('workContainer');
    return isChoosingFile;
  }

  protected override begin(): void {
    super.begin();
    // The frames are told at this level only.
    Log.setLevel(Log.LEVEL_TRACE);
    this.getLog().enableLogListener(true);
    this.m_manager.subscribe(undefined, this.m_onFrameError);
    this.watchLogStorage(WatchHelper.addWatch);
    this.m_showLogStorage();
    this.ui<Checkbox>('autoUploadLogCB')!.setSelected(this.m_logStorage.getAutoSend());
  }

  protected override end(): void {
    super.end();
    Log.setLevel(Log.LEVEL_INFO);
    this.getLog().enableLogListener(false);
    this.m_manager.unsubscribe(undefined, this.m_onFrameError);
    this.m_manager.stopDownloadLog();
    this.watchLogStorage(WatchHelper.removeWatch);
  }

  private readonly m_onFrameError = (error: unknown): void => this.m_log.error(error);

  private readonly m_showLogStorage = (): void =>
    showLog(this, this.m_logStorage.getState(), this.m_logStorage.getTotalSize());

  private watchLogStorage(change: typeof WatchHelper.addWatch): void {
    change('getState', this.m_logStorage, this.m_showLogStorage);
    change('getTotalSize', this.m_logStorage, this.m_showLogStorage);
  }

  private bindRequests(): void {
    const requests = Object.entries(createDebugRequests(this.m_manager, this.m_logStorage));
    for (const [id, { send, failure }] of requests) this.onTap(id, () => this.tellEnd(send(), failure));
    this.onTap('sendFrameButton', () => {
      const sent = this.m_manager.setFrame(this.readField('frameInput')).then(() => 'Frame sent!');
      this.tellEnd(sent, 'Error while sending frame: {error}!');
    });
  }

  private bindFirmware(): void {
    const chooser = this.ui<FileChooser>('fileChooser')!;
    chooser.setExtensions([FIRMWARE]);
    chooser.addCBSelectFile(({ localPath }) => this.readFirmware(localPath!));
    const choose = (needToRestart: boolean) => {
      this.m_needToRestart = needToRestart;
      this.showPanel('fileContainer');
      chooser.refresh();
    };
    this.ui<TextInput>('updateFirmWareTimeout')!.setText(this.m_manager.getUpdateFirmwareTimeout());
    this.onTap('updateFirmWareButton', () => choose(false));
    this.onTap('restartFirmWareButton', () => choose(true));
    this.onTap('importFileButton', () => {
      importFile(FIRMWARE).then(
        () => chooser.setPath(''),
        ({ message }: Error) => {
          if (message !== CANCELLED) this.m_log.error(`Cannot take the file: ${message}`);
        },
      );
    });
  }

  private bindParameters(): void {
    const form = this.ui<PodParameterControl>('podParameterControl')!;
    const close = () => this.showPanel('workContainer');
    this.onTap('parameterButton', () => this.showPanel('parameterContainer'));
    form.on('cancelled', close);
    form.addGetParameterCB(({ id, offset, size }) => {
      close();
      const answer = this.m_manager.getParameter(id, offset, size);
      this.tellEnd(answer.then(describeParameter), 'Error while getting parameter info: {error}!');
    });
    form.addSetParameterCB(({ id, offset, values }) => {
      close();
      const answer = this.m_manager.setParameter(id, offset, values);
      this.tellEnd(answer.then(describeParameter), 'Error while setting parameter: {error}!');
    });
  }

  private bindLog(): void {
    const log = this.getLog();
    log.setTags(['BaseBluetoothLE', 'CommandManager', 'R7Connector', 'LogStorage', PodDebugControl.TAG]);
    this.onTap('uploadLogNowButton', () => this.m_logStorage.sendOverHttp());
    const autoSend = this.ui<Checkbox>('autoUploadLogCB')!;
    autoSend.on('change', () => this.m_logStorage.setAutoSend(autoSend.getSelected()));
    this.ui<TextInput>('emailInput')!.setText(settings.reportRecipients.join(', '));
    this.onTap('clearLogButton', () => log.clear());
    this.onTap('sendEmailButton', () => this.sendLog());
  }

  private readFirmware(path: string): void {
    this.showPanel('workContainer');
    this.m_log.info(`reading firmware file: ${path}`);
    this.whileShown(readFirmware(path))
      .done((image) => {
        this.m_log.info(`The firmware has been read, length: ${image.length}`);
        if (image.length) this.updateFirmware(image);
        else this.m_log.error('The file is empty');
      })
      .fail(({ code }) => this.m_log.error(`Cannot read the file: ${code}`));
  }

  private updateFirmware(image: Uint8Array): void {
    const pause = Number.parseInt(this.readField('updateFirmWareTimeout'), 10);
    if (pause) this.m_manager.setUpdateFirmwareTimeout(pause);
    // An update that this one ends lets go of its own claim only.
    const claim = {};
    Screen.disableSleeping(true, claim);
    const update = this.m_manager
      .updateFirmware(image, this.m_needToRestart)
      .always(() => Screen.disableSleeping(false, claim));
    this.keepDevice(update);
    this.tellEnd(
      update.then(() => 'Updating fw has done successfully!'),
      'Error while updating: {error}!',
    );
  }

  private sendLog(): void {
    const lines = this.getLog()
      .getLogItems()
      .map(({ time, message }) => `${Strings.get('TIME_FORMAT', time)}: ${message}`);
    const recipients = this.readField('emailInput')
      .split(/[\s,;]+/)
      .filter(Boolean);
    composeMail({ recipients, subject: 'corvane bluetooth logs', body: lines.join('\n') }).catch((error) =>
      appDomain.app.getUIManager().alert(`Failed to send email:${error}`),
    );
  }

  private showPanel(wanted: (typeof PANELS)[number]): void {
    for (const id of PANELS) this.ui(id)!.setVisible(id === wanted);
    // The keyboard does not stay on what is gone.
    this.getParentPage()!.focus();
  }

  private readField(id: string): string {
    return this.ui<TextInput>(id)!.getText();
  }

  private getLog(): LogControl {
    return this.ui<LogControl>('logControl')!;
  }
}

export type IPodDebugControl = PodDebugControl;
