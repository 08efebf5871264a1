import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { Log } from '#core/debug/Log';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { TAP_REQUIRED } from '#platform/bluetooth';
import { now } from '#platform/clock';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from './Errors';
import type { ICommandManager } from './ICommandManager';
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

/** Whose link it is: he tells others how it stands. */
interface Owner {
  getStatus(): R7C_Statuses;
  __setStatus(status: R7C_Statuses): void;
  __setState(state: R7C_States): void;
  /** There is no link, or none any more, and nobody has asked for its end. */
  onLost(error: ErrorRecord, isStarting: boolean): void;
}

const fail = (code: string, cause?: ErrorRecord): ErrorRecord =>
  Errors.createError(SOURCES.R7_CONNECTOR, code, undefined, cause);

/** A command was stopped, or the tracker refuses it, or one of the two sides has sent what can't be read. */
const HARMLESS: unknown[] = [ERROR_CODES.CANCELED, ERROR_CODES.ERROR_RESPONSE, ERROR_CODES.BAD_FORMAT];

/** Such a command says nothing against the link, nor does one whose answer the phone could not keep. */
const isLinkFine = ({ source, code }: ErrorRecord): boolean =>
  HARMLESS.includes(code) || source === SOURCES.LOG_STORAGE;

/**
 * The link to a tracker. One thing happens at a time, and the status says which: `link` leads from STOPPED over
 * STARTING to READY, `work` runs the commands while it is BUSY, and `unlink` leads back over STOPPING, also after a
 * failure: whoever is STOPPED holds no tracker. A stop that is asked for meanwhile begins when `link` or `work` has
 * come to its end.
 */
export class R7Link {
  static readonly ATTEMPT_COUNT = 3;
  /** Between the failure of a command and the attempt to link anew, in milliseconds. */
  static readonly ATTEMPT_TIMEOUT = 1000;
  /** The rest that the tracker needs after each exchange. */
  static readonly BETWEEN_OPS_TIMEOUT = 500;

  private readonly m_log = Log.createTaggedLogger('R7Connector');
  private m_device: R7Device | null = null;
  private m_start?: Result;
  private m_isAsked = false;
  /** Pending from the moment that a stop is asked for, or that the link has failed. */
  private m_stop?: Result;
  private m_abort = new AbortController();
  private m_queue: QueueEntry[] = [];

  constructor(
    private readonly m_bluetooth: IBluetooth,
    private readonly m_commandManager: ICommandManager,
    private readonly m_owner: Owner,
  ) {}

  /** Pending until the tracker is let go. */
  getStop(): LinkOutcome | undefined {
    return this.m_stop?.promise();
  }

  /** The phone's user has just asked for the next link, or for the one that is being made, by a tap. */
  ask(): void {
    const status = this.m_owner.getStatus();
    this.m_isAsked = status !== READY && status !== BUSY;
  }

  /** Resolved when the tracker is linked and knows the application. */
  start(device: R7Device): LinkOutcome {
    if (this.m_owner.getStatus() !== STOPPED && !this.m_start) return resolved();
    if (!this.m_start) {
      this.m_start = new Deferred();
      this.m_device = device;
      void this.link(this.m_start);
    }
    return this.m_start.promise();
  }

  /** Whatever waits is given up; the rest comes to its end first. */
  stop(): LinkOutcome {
    const status = this.m_owner.getStatus();
    if (status === STOPPED) return resolved();
    if (this.m_stop) return this.m_stop.promise();
    const stop: Result = new Deferred();
    this.m_stop = stop;
    this.m_abort.abort(fail(ERROR_CODES.CANCELED));
    this.m_commandManager.stopDownloadLog();
    if (status === READY) void this.unlink();
    return stop.promise();
  }

  /** Runs a command when all before it have ended. */
  run(run: QueueEntry['run'], useRestoreFlow: boolean): LinkOutcome<unknown[]> {
    const status = this.m_owner.getStatus();
    if (status !== READY && status !== BUSY) return rejected(fail(ERROR_CODES.NOT_READY));
    const dfd: QueueEntry['dfd'] = new Deferred();
    this.m_queue.push({ run, useRestoreFlow, dfd });
    if (status === READY) void this.work();
    return dfd.promise();
  }

  private async link(start: Result): Promise<void> {
    this.m_abort = new AbortController();
    this.m_owner.__setStatus(STARTING);
    try {
      await this.runFlow(MAIN_WORK_FLOW, { left: R7Link.ATTEMPT_COUNT });
    } catch (error) {
      void this.giveUp(error as ErrorRecord, true, () => start.reject(error as ErrorRecord));
      return;
    } finally {
      this.m_start = undefined;
      this.m_isAsked = false;
    }
    this.rest();
    start.resolve();
  }

  private async work(): Promise<void> {
    this.m_owner.__setStatus(BUSY);
    this.m_owner.__setState(R7C_States.COMMAND_EXECUTING);
    while (this.m_queue.length) {
      await pause(R7Link.BETWEEN_OPS_TIMEOUT);
      const [entry] = this.m_queue;
      try {
        const values = await this.runCommand(entry);
        this.m_queue.shift();
        entry.dfd.resolve(...values);
      } catch (error) {
        if (!isLinkFine(error as ErrorRecord)) {
          void this.giveUp(error as ErrorRecord, false, () => this.dropCommands(error as ErrorRecord));
          return;
        }
        this.m_queue.shift();
        entry.dfd.reject(error as ErrorRecord);
      }
    }
    this.m_owner.__setState(R7C_States.NONE);
    this.rest();
  }

  private rest(): void {
    this.m_owner.__setStatus(READY);
    if (this.m_stop) void this.unlink();
  }

  private async unlink(onStopped?: () => void): Promise<void> {
    this.m_stop ??= new Deferred();
    this.m_owner.__setStatus(STOPPING);
    await this.runFlow(STOPPING_FLOW, { left: 0 });
    const stop = this.m_stop;
    this.m_stop = undefined;
    this.m_owner.__setStatus(STOPPED);
    onStopped?.();
    stop.resolve();
  }

  private giveUp(error: ErrorRecord, isStarting: boolean, tell: () => void): Promise<void> {
    // Whoever has asked for a stop knows why.
    const isWanted = !!this.m_stop;
    return this.unlink(() => {
      if (!isWanted) this.m_owner.onLost(error, isStarting);
      tell();
    });
  }

  /** Those behind a failed command go with it. */
  private dropCommands(error: ErrorRecord): void {
    const [failed, ...others] = this.m_queue.splice(0);
    this.m_log.trace(`command error: ${error}`);
    for (const { dfd } of others) dfd.reject(fail(ERROR_CODES.PREVIOUS_REJECTED, error));
    failed.dfd.reject(error);
  }

  private async runCommand({ run, useRestoreFlow, dfd }: QueueEntry): Promise<unknown[]> {
    const attempts: Attempts = { left: R7Link.ATTEMPT_COUNT };
    for (;;) {
      try {
        return await collect(run().progress((...values) => dfd.notify(...values)));
      } catch (error) {
        this.m_log.error(error);
        const isWorthRetrying = useRestoreFlow && !isLinkFine(error as ErrorRecord);
        if (!isWorthRetrying || this.m_stop || !attempts.left--) throw error;
      }
      await pause(R7Link.ATTEMPT_TIMEOUT, this.m_abort.signal);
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
        const isFinal = this.m_stop || (error as ErrorRecord).code === TAP_REQUIRED;
        if (isFinal || !restoreFlow || !attempts.left--) throw error;
        await this.runFlow([...restoreFlow, ...flow.slice(index)], attempts);
        return;
      }
    }
  }

  private async runOperation({ run, isRequired, timeout, stateStart, stateEnd }: Operation): Promise<void> {
    if (stateStart) this.m_owner.__setState(stateStart);
    const isTired = now() - this.m_bluetooth.getLastReadWriteTimeMs() < R7Link.BETWEEN_OPS_TIMEOUT;
    if (isTired) await pause(R7Link.BETWEEN_OPS_TIMEOUT);
    try {
      const job = run({
        bluetooth: this.m_bluetooth,
        commandManager: this.m_commandManager,
        device: this.m_device!,
        isAsked: this.m_isAsked,
        signal: this.m_abort.signal,
        setState: (state) => this.m_owner.__setState(state),
      });
      await (timeout ? within(timeout, job) : job);
    } catch (error) {
      if (isRequired) throw error;
      this.m_log.error(error);
    }
    if (stateEnd) this.m_owner.__setState(stateEnd);
  }
}

/** All values of an outcome; awaiting it gives only the first. */
const collect = <D extends unknown[]>(outcome: Outcome<D>): Promise<D> =>
  new Promise((resolve, reject) => {
    outcome.done((...values) => resolve(values)).fail(reject);
  });
