import type { ServiceGetters, ServiceOperations, ServiceOutcome, ServiceState } from './IR7BluetoothService';

/** Until the service has told of itself. */
const UNKNOWN: ServiceState = {
  service_isRunning: false,
  service_isTimerEnabled: false,
  service_isRegisteredForBootStart: false,
  service_isRegisteredForUpdates: false,
  b_isEnabled: false,
  b_isConnected: false,
  b_isScanning: false,
  ls_isAutoSend: false,
  ls_lsState: 'NONE',
  ls_path: null,
  ls_totalSize: 0,
  ls_lastSendTime: null,
  ls_lastSendError: null,
  r7c_isAutoSaveSelectedDevice: false,
  r7c_selectedDevice: null,
  r7c_state: 'NONE',
  r7c_status: 'STOPPED',
  r7c_autoDownloadLogInterval: 0,
  r7c_isDownloadingLog: false,
  r7c_lastDownloadLogTime: null,
  r7c_lastDownloadLogError: null,
};

/** A table, so that none can be forgotten. */
const OPERATIONS: Record<keyof ServiceOperations, true> = {
  service_logPath: true,
  service_logText: true,
  b_enable: true,
  b_disable: true,
  b_startScan: true,
  b_stopScan: true,
  b_connect: true,
  b_disconnect: true,
  b_close: true,
  b_discover: true,
  ls_setAutoSend: true,
  ls_sendOverHttp: true,
  ls_eraseLogs: true,
  r7c_setIsAutoSaveSelectedDevice: true,
  r7c_setSelectedDevice: true,
  r7c_setAutoDownloadLogInterval: true,
  r7c_start: true,
  r7c_stop: true,
  r7c_sendTime: true,
  r7c_receiveTime: true,
  r7c_receiveTrip: true,
  r7c_receiveLogPos: true,
  r7c_sendPing: true,
  r7c_sendParameter: true,
  r7c_receiveParameter: true,
  r7c_receiveVersion: true,
  r7c_receiveLogInfo: true,
  r7c_downloadLog: true,
  r7c_stopDownloadLog: true,
  app_notifyIsAlive: true,
  r7c_sendFrame: true,
  r7c_eraseLog: true,
};

abstract class Members {
  protected readonly m_state = { ...UNKNOWN };

  /** Goes through the member's own setter, by which others watch it. */
  protected setState<K extends keyof ServiceState>(name: K, value: ServiceState[K]): void {
    const setters = this as unknown as Record<`__set_${K}`, (value: ServiceState[K]) => void>;
    setters[`__set_${name}`](value);
  }

  protected abstract doOperation(action: keyof ServiceOperations, value?: unknown): ServiceOutcome;
}

const define = (name: string, value: (this: Members, value?: never) => unknown): void => {
  Object.defineProperty(Members.prototype, name, { value, writable: true, configurable: true });
};

for (const name of Object.keys(UNKNOWN) as (keyof ServiceState)[]) {
  define(`get_${name}`, function () {
    return this.m_state[name];
  });
  define(`__set_${name}`, function (value) {
    this.m_state[name] = value as never;
  });
}
for (const action of Object.keys(OPERATIONS) as (keyof ServiceOperations)[]) {
  define(action, function (value) {
    return this.doOperation(action, value);
  });
}

/** The members of the service's proxy that are all alike: one for each value of its state, and for each operation. */
export const ServiceMembers = Members as unknown as abstract new () => Members &
  ServiceGetters &
  ServiceOperations;
