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

const OPERATIONS: readonly (keyof ServiceOperations)[] = [
  'service_logPath',
  'service_logText',
  'b_enable',
  'b_disable',
  'b_startScan',
  'b_stopScan',
  'b_connect',
  'b_disconnect',
  'b_close',
  'b_discover',
  'ls_setAutoSend',
  'ls_sendOverHttp',
  'ls_eraseLogs',
  'r7c_setIsAutoSaveSelectedDevice',
  'r7c_setSelectedDevice',
  'r7c_setAutoDownloadLogInterval',
  'r7c_start',
  'r7c_stop',
  'r7c_sendTime',
  'r7c_receiveTime',
  'r7c_receiveTrip',
  'r7c_receiveLogPos',
  'r7c_sendPing',
  'r7c_sendParameter',
  'r7c_receiveParameter',
  'r7c_receiveVersion',
  'r7c_receiveLogInfo',
  'r7c_downloadLog',
  'r7c_stopDownloadLog',
  'app_notifyIsAlive',
  'r7c_sendFrame',
  'r7c_eraseLog',
];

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
for (const action of OPERATIONS) {
  define(action, function (value) {
    return this.doOperation(action, value);
  });
}

/** The members of the service's proxy that are all alike: one for each value of its state, and for each operation. */
export const ServiceMembers = Members as unknown as abstract new () => Members &
  ServiceGetters &
  ServiceOperations;
