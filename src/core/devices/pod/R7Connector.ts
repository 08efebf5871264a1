import { rejected, resolved } from '#core/base/Deferred';
import type { IUpdatable } from '#core/base/IUpdatable';
import { Log } from '#core/debug/Log';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import { TAP_REQUIRED } from '#platform/bluetooth';
import { now } from '#platform/clock';
import { setBackgroundMode } from '#platform/lifecycle';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from './Errors';
import type { ICommandManager } from './ICommandManager';
import type { ILogStorage } from './ILogStorage';
import type { CommandName, IR7Connector } from './IR7Connector';
import { LogRing } from './LogRing';
import { R7C_States } from './R7C_States';
import { R7C_Statuses } from './R7C_Statuses';
import type { R7Device } from './R7Device';
import { R7Link } from './R7Link';
import { savePackets } from './savePackets';

const { STOPPED, READY } = R7C_Statuses;

const fail = (code: string): ErrorRecord => Errors.createError(SOURCES.R7_CONNECTOR, code);

/** Knows which R7 the phone is to be linked to, how long, and when its log is due. */
export class R7Connector implements IR7Connector, IUpdatable {
  static {
    Classes.createClass(R7Connector, 'core.devices.pod.R7Connector');
  }

  private readonly m_log = Log.createTaggedLogger('R7Connector');
  private readonly m_logRing = new LogRing();
  private m_state: R7C_States = R7C_States.NONE;
  private m_status: R7C_Statuses = STOPPED;
  private m_error: ErrorRecord | null = null;
  private m_selectedDevice: R7Device | null = null;
  private m_isServiceRunning = false;

  private readonly m_link: R7Link;
  /** A start that waits for the end of a stop is taken back by the next stop. */
  private m_stopCount = 0;
  private m_isServiceStopping = false;
  /** The device that is to be selected when the link to the former one has ended. */
  private m_nextDevice: R7Device | null = null;
  private m_isMoving = false;

  private m_isDownloadingLog = false;
  private m_autoDownloadLogInterval = 0;
  private m_autoDownloadLogEnabled = true;
  private m_autoDownloadLogTimer = 0;
  private m_lastDownloadLogTime = 0;
  private m_lastDownloadLogError: ErrorRecord | null = null;

  constructor(
    private readonly m_bluetooth: IBluetooth,
    private readonly m_commandManager: ICommandManager,
    private readonly m_logStorage: ILogStorage,
  ) {
    this.m_link = new R7Link(m_bluetooth, m_commandManager, this);
    System.register(this);
  }

  getBluetooth(): IBluetooth {
    return this.m_bluetooth;
  }

  getCommandManager(): ICommandManager {
    return this.m_commandManager;
  }

  getState(): R7C_States {
    return this.m_state;
  }

  __setState(state: R7C_States): void {
    if (state !== this.m_state) this.m_log.trace(`setState: ${state}`);
    this.m_state = state;
  }

  getStatus(): R7C_Statuses {
    return this.m_status;
  }

  __setStatus(status: R7C_Statuses): void {
    this.m_log.trace(`setStatus: ${status}`);
    this.m_status = status;
  }

  getError(): ErrorRecord | null {
    return this.m_error;
  }

  getLogText(): string {
    return this.m_logRing.getText();
  }

  eraseLog(): void {
    this.m_logRing.erase();
  }

  get_service_isRunning(): boolean {
    return this.m_isServiceRunning;
  }

  __set_service_isRunning(isRunning: boolean): void {
    this.m_isServiceRunning = isRunning;
  }

  service_start(): LinkOutcome {
    if (this.m_isServiceStopping) return this.afterStop(() => this.service_start());
    if (!this.m_isServiceRunning) this.__set_service_isRunning(true);
    this.ask();
    // The next tick finds the time over.
    this.m_autoDownloadLogTimer = this.m_autoDownloadLogInterval;
    setBackgroundMode(true);
    return resolved();
  }

  service_stop(): LinkOutcome {
    this.takeStartsBack();
    this.m_isServiceStopping = true;
    return this.m_link.stop().done(() => {
      this.m_isServiceStopping = false;
      if (this.m_isServiceRunning) this.__set_service_isRunning(false);
      setBackgroundMode(false);
    });
  }

  start(): LinkOutcome {
    if (this.m_link.getStop()) return this.afterStop(() => this.start());
    if (this.m_selectedDevice) {
      this.ask();
      return this.m_link.start(this.m_selectedDevice);
    }
    this.__setState(R7C_States.SELECT_DEVICE_REQUIRED);
    const error = fail(ERROR_CODES.NOT_SELECTED_DEVICE);
    this.setLastDownloadLogError(error);
    return rejected(error);
  }

  stop(): LinkOutcome {
    this.m_log.trace(`stop called ${!!this.m_link.getStop()}, ${this.m_status}`);
    this.takeStartsBack();
    return this.m_link.stop();
  }

  getSelectedDevice(): R7Device | null {
    return this.m_selectedDevice;
  }

  setSelectedDevice(device: R7Device | null): void {
    if (device === this.m_nextDevice) return;
    this.m_log.trace(`setSelectedDevice: ${device?.macAddressOrUuiD ?? null}`);
    this.m_nextDevice = device;
    this.m_isMoving ||= !this.m_link.getStop() && this.m_status !== STOPPED;
    this.m_link.stop().done(() => {
      if (device !== this.m_nextDevice) return;
      this.__setSelectedDevice(device);
      if (this.m_isMoving && device) this.m_link.start(device);
      this.m_isMoving = false;
    });
  }

  /** What was told of one tracker says nothing of the next. */
  __setSelectedDevice(device: R7Device | null): void {
    if (device?.imei !== this.m_selectedDevice?.imei) {
      this.setLastDownloadLogTime(0);
      this.setLastDownloadLogError(null);
    }
    this.m_selectedDevice = device;
    this.m_commandManager.setR7Device(device);
  }

  getIsDownloadingLog(): boolean {
    return this.m_isDownloadingLog;
  }

  __setIsDownloadingLog(isDownloading: boolean): void {
    this.m_isDownloadingLog = isDownloading;
  }

  getAutoDownloadLogInterval(): number {
    return this.m_autoDownloadLogInterval;
  }

  setAutoDownloadLogInterval(interval: number): void {
    this.m_autoDownloadLogInterval = interval;
  }

  getAutoDownloadLogEnabled(): boolean {
    return this.m_autoDownloadLogEnabled;
  }

  setAutoDownloadLogEnabled(enabled: boolean): void {
    this.m_autoDownloadLogEnabled = enabled;
  }

  getLastDownloadLogTime(): number {
    return this.m_lastDownloadLogTime;
  }

  setLastDownloadLogTime(time: number): void {
    this.m_lastDownloadLogTime = time;
  }

  getLastDownloadLogError(): ErrorRecord | null {
    return this.m_lastDownloadLogError;
  }

  setLastDownloadLogError(error: ErrorRecord | null): void {
    this.m_lastDownloadLogError = error;
  }

  downloadLog(): LinkOutcome {
    const onSuccess = () => {
      this.setLastDownloadLogError(null);
      this.setLastDownloadLogTime(now());
    };
    this.__setIsDownloadingLog(true);
    return this.executeCommand('downloadLog', true, savePackets(this.m_logStorage, this.m_selectedDevice))
      .progress(onSuccess)
      .done(onSuccess)
      .fail((error) => {
        if (error.code !== ERROR_CODES.CANCELED) this.setLastDownloadLogError(error);
      })
      .always(() => this.__setIsDownloadingLog(false));
  }

  executeCommand<K extends CommandName>(
    name: K,
    useRestoreFlow = true,
    ...args: Parameters<ICommandManager[K]>
  ): ReturnType<ICommandManager[K]> {
    const request = this.m_commandManager[name] as (...args: unknown[]) => LinkOutcome<unknown[]>;
    const run = () => request.apply(this.m_commandManager, args);
    // It ends the command for which all others wait.
    const answer = name === 'stopDownloadLog' ? run() : this.m_link.run(run, useRestoreFlow);
    return answer as ReturnType<ICommandManager[K]>;
  }

  /** Downloads, or links anew, when it is time. */
  update(milliseconds: number): void {
    const interval = this.m_autoDownloadLogInterval;
    const isActive =
      this.m_isServiceRunning && this.m_autoDownloadLogEnabled && interval > 0 && !this.m_link.getStop();
    if (!isActive || this.m_isDownloadingLog) return;
    this.m_autoDownloadLogTimer += milliseconds;
    if (this.m_autoDownloadLogTimer < interval) return;
    this.m_autoDownloadLogTimer = 0;
    if (this.m_status === READY) this.downloadLog();
    else if (this.m_status === STOPPED && this.m_selectedDevice) this.m_link.start(this.m_selectedDevice);
  }

  /** For the link alone. */
  onLost(error: ErrorRecord, isStarting: boolean): void {
    if (isStarting) this.setLastDownloadLogError(error);
    this.m_error = error;
    this.__setState(R7C_States.ERROR);
  }

  /** Whoever asks for the link by a tap has done with that tap what an earlier one lacked. */
  private ask(): void {
    this.m_link.ask();
    if (this.m_lastDownloadLogError?.code === TAP_REQUIRED) this.setLastDownloadLogError(null);
  }

  private afterStop(start: () => LinkOutcome): LinkOutcome {
    const count = this.m_stopCount;
    return this.m_link
      .getStop()!
      .then(() => (count === this.m_stopCount ? start() : rejected(fail(ERROR_CODES.CANCELED))));
  }

  private takeStartsBack(): void {
    this.m_stopCount++;
    this.m_isMoving = false;
  }
}
