import type { LS_States } from '#core/devices/pod/LS_States';
import type { R7C_States } from '#core/devices/pod/R7C_States';
import type { R7C_Statuses } from '#core/devices/pod/R7C_Statuses';
import type { ServiceErrorRecord } from './ServiceError';

/** One wish to the service, and later its answer. */
export interface Operation {
  id: number;
  /** The name of the proxy's operation that made it. */
  action: string;
  /** The service has done with it, well or not. */
  isCompleted: boolean;
  /** The application knows that, and the service may forget it. */
  isConfirmed: boolean;
  error: ServiceErrorRecord | null;
  value: unknown;
}

export interface ServiceDevice {
  imei: string;
  authKey: string;
  name?: string;
  address?: string;
}

/** The service's own state. */
export interface ServiceConfiguration {
  b_isEnabled: boolean;
  b_isConnected: boolean;
  b_isScanning: boolean;
  ls_isAutoSend: boolean;
  ls_lsState: LS_States;
  ls_path: string | null;
  /** In bytes. */
  ls_totalSize: number;
  /** In milliseconds since 1970, as all times here. */
  ls_lastSendTime: number | null;
  ls_lastSendError: ServiceErrorRecord | null;
  r7c_isAutoSaveSelectedDevice: boolean;
  r7c_selectedDevice: ServiceDevice | null;
  r7c_state: R7C_States;
  r7c_status: R7C_Statuses;
  r7c_autoDownloadLogInterval: number;
  r7c_isDownloadingLog: boolean;
  r7c_lastDownloadLogTime: number | null;
  r7c_lastDownloadLogError: ServiceErrorRecord | null;
}

export interface R7ServiceStatus {
  ServiceRunning: boolean;
  TimerEnabled: boolean;
  RegisteredForBootStart: boolean;
  RegisteredForUpdates: boolean;
  Configuration: ServiceConfiguration | null;
  LatestResult: { operations?: (Operation & { retValue?: unknown })[] } | null;
}

/** How a call fails. */
export interface NativeFailure {
  ErrorCode: number | string;
  ErrorMessage: string;
}

/** The phone's way to the R7's background service, which runs on without the application. */
export interface INativeService {
  getSupport(): Promise<{ SupportBLE: boolean }>;
  getStatus(): Promise<R7ServiceStatus>;
  setConfiguration(message: { operations: Operation[] }): Promise<unknown>;
  startService(): Promise<unknown>;
  stopService(): Promise<unknown>;
  enableTimer(period: number): Promise<unknown>;
  disableTimer(): Promise<unknown>;
  registerForBootStart(): Promise<unknown>;
  deregisterForBootStart(): Promise<unknown>;
  registerForUpdates(): Promise<unknown>;
  deregisterForUpdates(): Promise<unknown>;
}
