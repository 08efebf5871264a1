import type { ErrorCategory, ErrorRecord } from '#core/devices/pod/Errors';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import type { IR7Connector } from '#core/devices/pod/IR7Connector';
import { R7Device } from '#core/devices/pod/R7Device';
import type { R7Parameter } from '#core/devices/pod/R7Parameter';
import { Classes } from '#core/system/Classes';
import type {
  INativeService,
  Operation,
  R7ServiceStatus,
  ServiceConfiguration,
  ServiceDevice,
} from './INativeService';
import type { ServiceOperations } from './IR7BluetoothService';
import type { ServiceErrorRecord } from './ServiceError';

/** The type that tells the category of an error. */
const ERROR_TYPES: Record<ErrorCategory, string> = {
  bluetooth: 'BluetoothException',
  timeout: 'TimeoutException',
  r7Connector: 'R7ConnectorException',
  auth: 'AuthorizationException',
  other: 'CommandException',
};

const describeError = (error: ErrorRecord | null): ServiceErrorRecord | null =>
  error && { type: ERROR_TYPES[error.getCategory()], message: String(error) };

/** The background service as a phone would run it, on a link and log files of its own; it ends with the page. */
export class R7BluetoothServiceEmulator implements INativeService {
  static {
    Classes.createClass(R7BluetoothServiceEmulator, 'core.devices.pod.service.R7BluetoothServiceEmulator');
  }

  private m_isRunning = false;
  private m_isTimerEnabled = false;
  private m_isRegisteredForBootStart = false;
  private m_isRegisteredForUpdates = false;
  private m_isAutoSaveSelectedDevice = false;
  private m_operations: (Operation & { retValue?: unknown })[] = [];

  constructor(
    private readonly m_connector: IR7Connector,
    private readonly m_logStorage: ILogStorage,
  ) {}

  async getSupport(): Promise<{ SupportBLE: boolean }> {
    return { SupportBLE: true };
  }

  async getStatus(): Promise<R7ServiceStatus> {
    return {
      ServiceRunning: this.m_isRunning,
      TimerEnabled: this.m_isTimerEnabled,
      RegisteredForBootStart: this.m_isRegisteredForBootStart,
      RegisteredForUpdates: this.m_isRegisteredForUpdates,
      Configuration: this.describe(),
      LatestResult: { operations: structuredClone(this.m_operations) },
    };
  }

  async setConfiguration({ operations }: { operations: Operation[] }): Promise<void> {
    for (const operation of operations) {
      if (operation.isConfirmed)
        this.m_operations = this.m_operations.filter(({ id }) => id !== operation.id);
      else if (this.m_isRunning) this.run(operation);
    }
  }

  async startService(): Promise<void> {
    // A program that starts knows of nothing before.
    if (!this.m_isRunning) this.m_connector.eraseLog();
    this.m_isRunning = true;
  }

  async stopService(): Promise<void> {
    this.m_isRunning = false;
    this.m_operations = [];
    this.m_connector.service_stop();
  }

  async enableTimer(): Promise<void> {
    this.m_isTimerEnabled = true;
  }

  async disableTimer(): Promise<void> {
    this.m_isTimerEnabled = false;
  }

  async registerForBootStart(): Promise<void> {
    this.m_isRegisteredForBootStart = true;
  }

  async deregisterForBootStart(): Promise<void> {
    this.m_isRegisteredForBootStart = false;
  }

  async registerForUpdates(): Promise<void> {
    this.m_isRegisteredForUpdates = true;
  }

  async deregisterForUpdates(): Promise<void> {
    this.m_isRegisteredForUpdates = false;
  }

  private describe(): ServiceConfiguration {
    const connector = this.m_connector;
    const storage = this.m_logStorage;
    const device = connector.getSelectedDevice();
    const { imei, authKey, name, macAddressOrUuiD } = device ?? {};
    const sendError = storage.getLastSendError();
    return {
      b_isEnabled: connector.getBluetooth().getIsEnabled(),
      b_isConnected: connector.getBluetooth().getIsConnected(macAddressOrUuiD ?? ''),
      b_isScanning: connector.getState() === 'SCANNING',
      ls_isAutoSend: storage.getAutoSend(),
      ls_lsState: storage.getState(),
      ls_path: storage.getPath(),
      ls_totalSize: storage.getTotalSize(),
      ls_lastSendTime: storage.getLastSendTime(),
      ls_lastSendError: sendError && {
        type: 'HttpException',
        message: `${sendError.code}, ${sendError.message}`,
      },
      r7c_isAutoSaveSelectedDevice: this.m_isAutoSaveSelectedDevice,
      r7c_selectedDevice: device && {
        imei: imei!,
        authKey: authKey ?? '',
        name: name!,
        address: macAddressOrUuiD!,
      },
      r7c_state: connector.getState(),
      r7c_status: connector.getStatus(),
      r7c_autoDownloadLogInterval: connector.getAutoDownloadLogInterval(),
      r7c_isDownloadingLog: connector.getIsDownloadingLog(),
      r7c_lastDownloadLogTime: connector.getLastDownloadLogTime() || null,
      r7c_lastDownloadLogError: describeError(connector.getLastDownloadLogError()),
    };
  }

  private async run(operation: Operation): Promise<void> {
    const entry: Operation & { retValue?: unknown } = { ...operation };
    this.m_operations.push(entry);
    try {
      entry.retValue = await this.m_jobs[operation.action as keyof ServiceOperations](
        operation.value as never,
      );
    } catch (error) {
      entry.error = describeError(error as ErrorRecord);
    }
    entry.isCompleted = true;
  }

  private selectDevice(chosen: ServiceDevice | null): void {
    if (chosen && chosen.imei === this.m_connector.getSelectedDevice()?.imei) return;
    const device = new R7Device();
    if (chosen) device.updateFromTracker({ getImei: () => chosen.imei, getAuthKey: () => chosen.authKey });
    this.m_connector.setSelectedDevice(chosen && device);
  }

  private getAddress(): string {
    return this.m_connector.getSelectedDevice()?.macAddressOrUuiD ?? '';
  }

  private readonly m_jobs: Record<keyof ServiceOperations, (value: never) => unknown> = {
    service_logPath: () => 'R7BluetoothService.log',
    service_logText: () => this.m_connector.getLogText(),
    // Only the phone's user can switch its Bluetooth.
    b_enable: () => undefined,
    b_disable: () => undefined,
    b_startScan: () => void this.m_connector.getBluetooth().startScan(),
    b_stopScan: () => this.m_connector.getBluetooth().stopScan(),
    b_connect: (address: string) => this.m_connector.getBluetooth().connect(address),
    b_disconnect: () => this.m_connector.getBluetooth().disconnect(this.getAddress()),
    b_close: () => this.m_connector.getBluetooth().close(this.getAddress()),
    b_discover: () => this.m_connector.getBluetooth().discover(this.getAddress()),
    ls_setAutoSend: (enable: boolean) => this.m_logStorage.setAutoSend(enable),
    ls_sendOverHttp: () => this.m_logStorage.sendOverHttp(),
    ls_eraseLogs: () => this.m_logStorage.eraseLogs(),
    r7c_setIsAutoSaveSelectedDevice: (enable: boolean) => {
      this.m_isAutoSaveSelectedDevice = enable;
    },
    r7c_setSelectedDevice: (device: ServiceDevice | null) => this.selectDevice(device),
    r7c_setAutoDownloadLogInterval: (interval: number) =>
      this.m_connector.setAutoDownloadLogInterval(interval),
    r7c_start: () => {
      this.m_connector.service_start();
      return this.m_connector.start();
    },
    r7c_stop: () => this.m_connector.service_stop(),
    r7c_sendTime: (time: number) =>
      this.m_connector.executeCommand('setTime', true, new Date(time)).then(() => undefined),
    r7c_receiveTime: () => this.m_connector.executeCommand('getTime').then((_, time) => time.getTime()),
    r7c_receiveTrip: () => this.m_connector.executeCommand('getTrip').then((answer) => answer.getPacket()),
    r7c_receiveLogPos: () =>
      this.m_connector.executeCommand('getLogPos').then((answer) => answer.getPacket()),
    r7c_sendPing: () => this.m_connector.executeCommand('ping').then((answer) => answer.getPacket()),
    r7c_sendParameter: ({ id, offset, values }: R7Parameter) =>
      this.m_connector.executeCommand('setParameter', true, id, offset, values),
    r7c_receiveParameter: ({ id, offset, size }: R7Parameter) =>
      this.m_connector.executeCommand('getParameter', true, id, offset, size),
    r7c_receiveVersion: () =>
      this.m_connector
        .executeCommand('getVersion')
        .then(({ product, protocol, fw }) => ({ product, ...protocol, ...fw })),
    r7c_receiveLogInfo: () => this.m_connector.executeCommand('logInfo'),
    r7c_downloadLog: () => this.m_connector.downloadLog(),
    r7c_stopDownloadLog: () => this.m_connector.executeCommand('stopDownloadLog'),
    app_notifyIsAlive: () => undefined,
    r7c_sendFrame: (frame: string) => this.m_connector.executeCommand('setFrame', false, frame),
    r7c_eraseLog: () => this.m_connector.eraseLog(),
  };
}
