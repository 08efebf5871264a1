import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import { getAutoUploadKey, readChoice, saveChoice } from '#core/devices/pod/logChoices';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import type { Label } from '#core/ui/common/Label';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { after, cancel, type Timer } from '#platform/clock';
import { showLog } from './showLog';

/** How long after it was given a storage the panel begins to show it, in milliseconds. */
const BINDING_TIME = 1000;

/** Shows what a log does and holds, and lets the user send it now or always. */
export class LogStorageControl extends BaseUIControl {
  static {
    Classes.createClass(LogStorageControl, 'core.ui.devices.pod.LogStorageControl');
  }

  private m_logStorage: ILogStorage | null = null;
  private m_timer?: Timer;
  private readonly m_fill = () => this.fill();

  override onCreated(): void {
    super.onCreated();
    this.ui('uploadLogNowButton')!.on('vclick', () => this.m_logStorage?.sendOverHttp());
    this.ui('autoUploadLogCB')!.on('change', () => this.saveSettings());
    this.ui<Button>('uploadLogNowButton')!.setDisabled(true);
  }

  override remove(): void {
    this.unbind();
    super.remove();
  }

  getLogStorage(): ILogStorage | null {
    return this.m_logStorage;
  }

  setLogStorage(logStorage: ILogStorage): void {
    this.unbind();
    this.m_logStorage = logStorage;
    this.m_timer = after(BINDING_TIME, () => {
      this.watch(WatchHelper.addWatch);
      this.loadSettings();
      this.fill();
    });
  }

  private unbind(): void {
    cancel(this.m_timer);
    this.watch(WatchHelper.removeWatch);
  }

  private watch(change: typeof WatchHelper.addWatch): void {
    for (const name of ['getState', 'getTotalSize', 'getAutoSend', 'getLastSaveError'] as const)
      change(name, this.m_logStorage, this.m_fill);
  }

  private fill(): void {
    const storage = this.m_logStorage!;
    showLog(this, storage.getState(), storage.getTotalSize());
    this.getCheckbox().setSelected(storage.getAutoSend());
    if (storage.getLastSaveError())
      this.ui<Label>('phoneActivityLabel')!.setText(Strings.get('EVENTS_NOT_SAVED'));
  }

  /** What the user chose for this panel holds for its storage; until he does, the storage's own choice. */
  private loadSettings(): void {
    const chosen = readChoice(getAutoUploadKey(this.getId()!));
    if (chosen !== null) this.m_logStorage!.setAutoSend(chosen);
  }

  private saveSettings(): void {
    const isOn = this.getCheckbox().getSelected();
    this.m_logStorage?.setAutoSend(isOn);
    saveChoice(getAutoUploadKey(this.getId()!), isOn);
  }

  private getCheckbox(): Checkbox {
    return this.ui<Checkbox>('autoUploadLogCB')!;
  }
}

export type ILogStorageControl = LogStorageControl;
