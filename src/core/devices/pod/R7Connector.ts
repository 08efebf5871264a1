import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import type { IUpdatable } from '#core/base/IUpdatable';
import { Log } from '#core/debug/Log';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import { now } from '#platform/clock';
import { setBackgroundMode } from '#platform/lifecycle';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from './Errors';
import type { ICommandManager } from './ICommandManager';
import type { ILogStorage } from './ILogStorage';
import type { CommandName, IR7Connector } from './IR7Connector';
import { LogRing } from './LogRing';
import {
  DEFAULT_RESTORE_FLOW,
  MAIN_WORK_FLOW,
  type Operation,
  pause,
  RESTORE_FLOW,
  STOPPING_FLOW,
  within,
} from './OPS';
import { R7C_States } from './R7C_States';
import { R7C_Statuses } from './R7C_Statuses';
import type { R7Device } from './R7Device';
import { savePackets } from './savePackets';

const { STOPPED, STOPPING, STARTING, READY, BUSY } = R7C_Statuses;

type Result = Deferred<[], [error: ErrorRecord]>;

/** A command that waits for its turn. */
interface QueueEntry {
  run: () => LinkOutcome<unknown[]>;
  useRestoreFlow: boolean;
  dfd: Deferred<unknown[], [error: ErrorRecord]>;
}

/** How often a start, or a command, may link anew. */
interface Attempts {
  left: number;
}

const fail = (code: string, cause?: ErrorRecord): ErrorRecord =>
  Errors.createError(SOURCES.R7_CONNECTOR, code, undefined, cause);

/** A command that was stopped, or whose answer the phone could not keep, says nothing against the link. */
const isLinkFine = ({ source, code }: ErrorRecord): boolean =>
  code === ERROR_CODES.CANCELED || source === SOURCES.LOG_STORAGE;

/**
 * Keeps the phone linked to the selected R7. One thing happens at a time, and the status says which: `link` leads
 * from STOPPED over STARTING to READY, `work` runs the commands while it is BUSY, and `unlink` leads back over
 * STOPPING. A stop that is asked for meanwhile begins when `link` or `work` has come to its end.
 */
export class R7Connector implements IR7Connector, IUpdatable {
  static {
    Classes.createClass(R7Connector, 'core.devices.pod.R7Connector');
  }

  static readonly ATTEMPT_COUNT = 3;
  /** Between the failure of a command and the attempt to link anew, in milliseconds. */
  static readonly ATTEMPT_TIMEOUT = 1000;
  /** The rest that the tracker needs after each exchange. */
  static readonly BETWEEN_OPS_TIMEOUT = 500;

  private readonly m_log = Log.createTaggedLogger('R7Connector');
  private readonly m_logRing = new LogRing();
  private m_state: R7C_States = R7C_States.NONE;
  private m_status: R7C_Statuses = STOPPED;
  private m_error: ErrorRecord | null = null;
  private m_selectedDevice: R7Device | null = null;
  private m_isServiceRunning = false;

  private m_start?: Result;
  /** Somebody has asked for the next link, or for the present one, by a tap. */
  private m_isAsked = false;
  /** Pending from the moment that a stop is asked for. */
  private m_stop?: Result;
  /** A start that waits for the end of a stop is taken back by the next stop. */
  private m_stopCount = 0;
  private m_isServiceStopping = false;
  private m_abort = new AbortController();
  private m_queue: QueueEntry[] = [];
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
    this.m_isAsked = true;
    // The next tick finds the time over.
    this.m_autoDownloadLogTimer = Math.max(this.m_autoDownloadLogInterval - 1, 0);
    setBackgroundMode(true);
    return resolved();
  }

  /** Lets go of the tracker also where a start has failed halfway. */
  service_stop(): LinkOutcome {
    this.takeStartsBack();
    const stopped = this.m_isServiceRunning && this.m_selectedDevice ? this.endLink() : resolved();
    this.m_isServiceStopping = true;
    return stopped.done(() => {
      this.m_isServiceStopping = false;
      if (this.m_isServiceRunning) this.__set_service_isRunning(false);
      setBackgroundMode(false);
    });
  }

  start(): LinkOutcome {
    if (this.m_stop) return this.afterStop(() => this.start());
    if (this.m_status !== STOPPED && !this.m_start) return resolved();
    if (!this.m_selectedDevice) {
      this.__setState(R7C_States.SELECT_DEVICE_REQUIRED);
      const error = fail(ERROR_CODES.NOT_SELECTED_DEVICE);
      this.setLastDownloadLogError(error);
      return rejected(error);
    }
    this.m_isAsked = true;
    return this.startLink();
  }

  stop(): LinkOutcome {
    this.m_log.trace(`stop called ${!!this.m_stop}, ${this.m_status}`);
    this.takeStartsBack();
    return this.leaveDevice();
  }

  getSelectedDevice(): R7Device | null {
    return this.m_selectedDevice;
  }

  setSelectedDevice(device: R7Device | null): void {
    if (device === this.m_nextDevice) return;
    this.m_log.trace(`setSelectedDevice: ${device?.macAddressOrUuiD ?? null}`);
    this.m_nextDevice = device;
    this.m_isMoving ||= !this.m_stop && this.m_status !== STOPPED;
    this.leaveDevice().done(() => {
      if (device !== this.m_nextDevice) return;
      this.__setSelectedDevice(device);
      if (this.m_isMoving && device) this.startLink();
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
    return this.enqueue(name, run, useRestoreFlow) as ReturnType<ICommandManager[K]>;
  }

  /** Downloads, or links anew, when it is time. */
  update(milliseconds: number): void {
    const interval = this.m_autoDownloadLogInterval;
    const isActive = this.m_isServiceRunning && this.m_autoDownloadLogEnabled && interval > 0 && !this.m_stop;
    if (!isActive || this.m_isDownloadingLog) return;
    this.m_autoDownloadLogTimer += milliseconds;
    if (this.m_autoDownloadLogTimer < interval) return;
    this.m_autoDownloadLogTimer = 0;
    if (this.m_status === READY) this.downloadLog();
    else if (this.m_status === STOPPED && this.m_selectedDevice) this.startLink();
  }

  private enqueue(
    name: CommandName,
    run: QueueEntry['run'],
    useRestoreFlow: boolean,
  ): LinkOutcome<unknown[]> {
    // It ends the command for which all others wait.
    if (name === 'stopDownloadLog') return run();
    if (this.m_status !== READY && this.m_status !== BUSY) return rejected(fail(ERROR_CODES.NOT_READY));
    const dfd: QueueEntry['dfd'] = new Deferred();
    this.m_queue.push({ run, useRestoreFlow, dfd });
    if (this.m_status === READY) void this.work();
    return dfd.promise();
  }

  private afterStop(start: () => LinkOutcome): LinkOutcome {
    const count = this.m_stopCount;
    return this.m_stop!.then(() =>
      count === this.m_stopCount ? start() : rejected(fail(ERROR_CODES.CANCELED)),
    );
  }

  private takeStartsBack(): void {
    this.m_stopCount++;
    this.m_isMoving = false;
  }

  private leaveDevice(): LinkOutcome {
    return this.m_status === STOPPED ? resolved() : this.endLink();
  }

  /** Whatever waits is given up; the rest comes to its end first. */
  private endLink(): LinkOutcome {
    if (this.m_stop) return this.m_stop.promise();
    const stop: Result = new Deferred();
    this.m_stop = stop;
    this.m_abort.abort(fail(ERROR_CODES.CANCELED));
    this.m_commandManager.stopDownloadLog();
    if (this.m_status === READY || this.m_status === STOPPED) void this.unlink();
    return stop.promise();
  }

  private startLink(): LinkOutcome {
    if (!this.m_start) {
      this.m_start = new Deferred();
      void this.link(this.m_start);
    }
    return this.m_start.promise();
  }

  private async link(start: Result): Promise<void> {
    this.m_abort = new AbortController();
    this.__setStatus(STARTING);
    try {
      await this.runFlow(MAIN_WORK_FLOW, { left: R7Connector.ATTEMPT_COUNT });
    } catch (error) {
      this.m_start = undefined;
      this.m_isAsked = false;
      if (!this.m_stop) this.setLastDownloadLogError(error as ErrorRecord);
      this.giveUp(error as ErrorRecord);
      start.reject(error as ErrorRecord);
      return;
    }
    this.m_start = undefined;
    this.m_isAsked = false;
    this.rest(READY);
    start.resolve();
  }

  private async work(): Promise<void> {
    this.__setStatus(BUSY);
    this.__setState(R7C_States.COMMAND_EXECUTING);
    while (this.m_queue.length) {
      await pause(R7Connector.BETWEEN_OPS_TIMEOUT);
      const [entry] = this.m_queue;
      try {
        const values = await this.runCommand(entry);
        this.m_queue.shift();
        entry.dfd.resolve(...values);
      } catch (error) {
        if (!isLinkFine(error as ErrorRecord)) {
          this.giveUpCommands(error as ErrorRecord);
          return;
        }
        this.m_queue.shift();
        entry.dfd.reject(error as ErrorRecord);
      }
    }
    this.__setState(R7C_States.NONE);
    this.rest(READY);
  }

  private async unlink(): Promise<void> {
    this.__setStatus(STOPPING);
    await this.runFlow(STOPPING_FLOW, { left: 0 });
    const stop = this.m_stop!;
    this.m_stop = undefined;
    this.__setStatus(STOPPED);
    stop.resolve();
  }

  private rest(status: typeof READY | typeof STOPPED): void {
    this.__setStatus(status);
    if (this.m_stop) void this.unlink();
  }

  private giveUp(error: ErrorRecord): void {
    // Whoever has asked for a stop knows why.
    const isWanted = !!this.m_stop;
    this.rest(STOPPED);
    if (isWanted) return;
    this.m_error = error;
    this.__setState(R7C_States.ERROR);
  }

  private giveUpCommands(error: ErrorRecord): void {
    const [failed, ...others] = this.m_queue.splice(0);
    this.m_log.trace(`command error: ${error}`);
    this.giveUp(error);
    for (const { dfd } of others) dfd.reject(fail(ERROR_CODES.PREVIOUS_REJECTED, error));
    failed.dfd.reject(error);
  }

  private async runCommand({ run, useRestoreFlow, dfd }: QueueEntry): Promise<unknown[]> {
    const attempts: Attempts = { left: R7Connector.ATTEMPT_COUNT };
    for (;;) {
      try {
        return await collect(run().progress((...values) => dfd.notify(...values)));
      } catch (error) {
        this.m_log.error(error);
        const isWorthRetrying = useRestoreFlow && !isLinkFine(error as ErrorRecord);
        if (!isWorthRetrying || this.m_stop || !attempts.left--) throw error;
      }
      await pause(R7Connector.ATTEMPT_TIMEOUT, this.m_abort.signal);
      await this.runFlow(DEFAULT_RESTORE_FLOW, attempts);
    }
  }

  /** Runs operations in their order. Where a required one fails, the steps that lead to it are repeated first. */
  private async runFlow(flow: readonly Operation[], attempts: Attempts): Promise<void> {
    for (const [index, operation] of flow.entries()) {
      try {
        await this.runOperation(operation);
      } catch (error) {
        this.m_log.error(`${operation.id}: ${error}`);
        const restoreFlow = RESTORE_FLOW.get(operation);
        if (this.m_stop || !restoreFlow || !attempts.left--) throw error;
        await this.runFlow([...restoreFlow, ...flow.slice(index)], attempts);
        return;
      }
    }
  }

  private async runOperation({ run, isRequired, timeout, stateStart, stateEnd }: Operation): Promise<void> {
    if (stateStart) this.__setState(stateStart);
    const isTired = now() - this.m_bluetooth.getLastReadWriteTimeMs() < R7Connector.BETWEEN_OPS_TIMEOUT;
    if (isTired) await pause(R7Connector.BETWEEN_OPS_TIMEOUT);
    try {
      const job = run({
        bluetooth: this.m_bluetooth,
        commandManager: this.m_commandManager,
        device: this.m_selectedDevice!,
        isAsked: this.m_isAsked,
        signal: this.m_abort.signal,
        setState: (state) => this.__setState(state),
      });
      await (timeout ? within(timeout, job) : job);
    } catch (error) {
      if (isRequired) throw error;
      this.m_log.error(error);
    }
    if (stateEnd) this.__setState(stateEnd);
  }
}

/** All values of an outcome; awaiting it gives only the first. */
const collect = <D extends unknown[]>(outcome: Outcome<D>): Promise<D> =>
  new Promise((resolve, reject) => {
    outcome.done((...values) => resolve(values)).fail(reject);
  });
