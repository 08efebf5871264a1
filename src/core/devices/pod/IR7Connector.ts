import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import type { ErrorRecord, LinkOutcome } from './Errors';
import type { ICommandManager } from './ICommandManager';
import type { R7C_States } from './R7C_States';
import type { R7C_Statuses } from './R7C_Statuses';
import type { R7Device } from './R7Device';

// biome-ignore lint/suspicious/noExplicitAny: an operation of whatever arguments and answer
type Request = (...args: any[]) => LinkOutcome<any[]>;

/** The requests to the tracker that the connector runs in their turn. */
export type CommandName = {
  [K in keyof ICommandManager]: ICommandManager[K] extends Request ? K : never;
}[keyof ICommandManager];

/** Keeps the phone linked to the selected R7, and lets one command after the other through. */
export interface IR7Connector {
  getBluetooth(): IBluetooth;
  getCommandManager(): ICommandManager;
  getState(): R7C_States;
  getStatus(): R7C_Statuses;
  /** What went wrong last; never taken back. */
  getError(): ErrorRecord | null;
  /** The latest rows of the application's log. */
  getLogText(): string;
  eraseLog(): void;
  /** From now on the connector links and downloads by itself, as often as its interval says. */
  service_start(): LinkOutcome;
  service_stop(): LinkOutcome;
  get_service_isRunning(): boolean;
  /** Resolved when the tracker is linked and knows the application. */
  start(): LinkOutcome;
  stop(): LinkOutcome;
  getSelectedDevice(): R7Device | null;
  /** The link moves to the new device, which is selected as soon as the former one is let go. */
  setSelectedDevice(device: R7Device | null): void;
  getIsDownloadingLog(): boolean;
  /** In milliseconds; with 0 the connector does nothing by itself. */
  getAutoDownloadLogInterval(): number;
  setAutoDownloadLogInterval(interval: number): void;
  getAutoDownloadLogEnabled(): boolean;
  setAutoDownloadLogEnabled(enabled: boolean): void;
  /** Milliseconds since 1970; 0 when there was none. */
  getLastDownloadLogTime(): number;
  /** Why the last download, or the last start, failed. */
  getLastDownloadLogError(): ErrorRecord | null;
  downloadLog(): LinkOutcome;
  /** Runs a request of the command manager; without the flow that links anew it is tried only once. */
  executeCommand<K extends CommandName>(
    name: K,
    useRestoreFlow?: boolean,
    ...args: Parameters<ICommandManager[K]>
  ): ReturnType<ICommandManager[K]>;
}
