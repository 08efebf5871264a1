import type { Outcome } from '#core/base/Deferred';
import type { ICommand } from '#core/devices/pod/ICommand';
import type { R7LogInfo } from '#core/devices/pod/R7LogInfo';
import type { R7Parameter } from '#core/devices/pod/R7Parameter';
import type { ServiceConfiguration, ServiceDevice } from './INativeService';
import type { ServiceError } from './ServiceError';

export type ServiceOutcome<D extends unknown[] = unknown[]> = Outcome<D, [error: ServiceError]>;

/** What the screens watch of the service: `get_r7c_state` reads `r7c_state`. */
export interface ServiceState
  extends Omit<ServiceConfiguration, 'ls_lastSendError' | 'r7c_lastDownloadLogError'> {
  service_isRunning: boolean;
  service_isTimerEnabled: boolean;
  service_isRegisteredForBootStart: boolean;
  service_isRegisteredForUpdates: boolean;
  ls_lastSendError: ServiceError | null;
  r7c_lastDownloadLogError: ServiceError | null;
}

export type ServiceGetters = { [K in keyof ServiceState as `get_${K}`]: () => ServiceState[K] };

export interface ServiceVersionInfo {
  product: number;
  transport: number;
  application: number;
  label: number;
  ver: number;
  bank: number;
}

/** What the service can be asked to do. The groups are its Bluetooth, its log files and its R7 connector. */
export interface ServiceOperations {
  service_logPath(): ServiceOutcome<[path: string]>;
  service_logText(): ServiceOutcome<[text: string]>;
  b_enable(): ServiceOutcome;
  b_disable(): ServiceOutcome;
  b_startScan(): ServiceOutcome;
  b_stopScan(): ServiceOutcome;
  b_connect(address: string): ServiceOutcome;
  b_disconnect(): ServiceOutcome;
  b_close(): ServiceOutcome;
  b_discover(): ServiceOutcome;
  ls_setAutoSend(enable: boolean): ServiceOutcome;
  ls_sendOverHttp(): ServiceOutcome;
  ls_eraseLogs(): ServiceOutcome;
  r7c_setIsAutoSaveSelectedDevice(enable: boolean): ServiceOutcome;
  r7c_setSelectedDevice(device: ServiceDevice | null): ServiceOutcome;
  /** In milliseconds; 0 for no downloads. */
  r7c_setAutoDownloadLogInterval(interval: number): ServiceOutcome;
  r7c_start(): ServiceOutcome;
  r7c_stop(): ServiceOutcome;
  r7c_sendTime(time: number): ServiceOutcome;
  r7c_receiveTime(): ServiceOutcome<[time: number]>;
  r7c_receiveTrip(): ServiceOutcome<[answer: ICommand]>;
  r7c_receiveLogPos(): ServiceOutcome<[answer: ICommand]>;
  r7c_sendPing(): ServiceOutcome<[answer: ICommand]>;
  r7c_sendParameter(parameter: R7Parameter): ServiceOutcome<[R7Parameter]>;
  r7c_receiveParameter(parameter: R7Parameter): ServiceOutcome<[R7Parameter]>;
  r7c_receiveVersion(): ServiceOutcome<[ServiceVersionInfo]>;
  r7c_receiveLogInfo(): ServiceOutcome<[R7LogInfo]>;
  r7c_downloadLog(): ServiceOutcome;
  r7c_stopDownloadLog(): ServiceOutcome;
  app_notifyIsAlive(): ServiceOutcome;
  /** Writes a frame as it is, given in hexadecimal. */
  r7c_sendFrame(frame: string): ServiceOutcome;
  r7c_eraseLog(): ServiceOutcome;
}

/** The R7 link in a service of the phone that runs on without the application. */
export interface IR7BluetoothService extends ServiceGetters, ServiceOperations {
  checkSupportBLE(): ServiceOutcome<[isSupported: boolean]>;
  /** Starts the service, now and with the phone. */
  service_init(): ServiceOutcome<[]>;
  service_registerForBootStart(): ServiceOutcome;
  service_deRegisterForBootStart(): ServiceOutcome;
  service_start(): ServiceOutcome;
  service_stop(): ServiceOutcome;
  /** In milliseconds. */
  service_enableTimer(period: number): ServiceOutcome;
  service_disableTimer(): ServiceOutcome;
  service_registerForUpdates(): ServiceOutcome;
  service_deRegisterForUpdates(): ServiceOutcome;
}
