import { Deferred } from '#core/base/Deferred';
import { fromPromise, type Values } from '#core/base/fromPromise';
import { Log } from '#core/debug/Log';
import { Command } from '#core/devices/pod/Command';
import { Classes } from '#core/system/Classes';
import { pause } from '#core/utils/pause';
import { after, elapsed, now } from '#platform/clock';
import type {
  INativeService,
  NativeFailure,
  Operation,
  R7ServiceStatus,
  ServiceConfiguration,
  ServiceDevice,
} from './INativeService';
import type {
  IR7BluetoothService,
  ServiceOperations,
  ServiceOutcome,
  ServiceState,
} from './IR7BluetoothService';
import { type ServiceError, toServiceError } from './ServiceError';
import { ServiceMembers } from './ServiceMembers';

/** How often the service looks after its own work, in milliseconds. */
const SERVICE_PERIOD = 500;
/** From its start until the service can be used. */
const STARTING_TIME = 1000;
const CONFIRMATION_DELAY = 1000;

/** Their results are the bytes of a frame. */
const WITH_FRAMES: readonly string[] = [
  'r7c_receiveTrip',
  'r7c_receiveLogPos',
  'r7c_sendPing',
  'r7c_downloadLog',
];

/** What a new operation begins with. */
export const OPERATION_TEMPLATE: Operation = {
  id: 0,
  action: '',
  isCompleted: false,
  isConfirmed: false,
  error: null,
  value: null,
};

interface PendingOperation {
  operation: Operation;
  dfd: Deferred<unknown[], [error: ServiceError]>;
}

/**
 * Hands the screens' wishes to the background service, and learns from its status, once a second, what became of
 * them and how the service is.
 */
export class R7BluetoothService extends ServiceMembers implements IR7BluetoothService {
  static {
    Classes.createClass(R7BluetoothService, 'core.devices.pod.service.R7BluetoothService');
  }

  static readonly UPDATE_INTERVAL = 1000;
  /** Until the next question when the last was not answered. */
  static readonly RECOVERY_INTERVAL = 2000;
  static readonly NOTIFY_APP_IS_ALIVE_INTERVAL = 30_000;

  private readonly m_log = Log.createTaggedLogger('R7BluetoothService');
  /** The service may still know operations of an earlier run: counting goes on from the time. */
  private m_lastId = now();
  private m_pending: PendingOperation[] = [];
  private m_toConfirm: Operation[] = [];
  /** When the service hears again that the application is there, by `elapsed`. */
  private m_nextNotice = 0;
  /** Until then, by `elapsed`, the service may still tell of the device before. */
  private m_deviceFrozenUntil = 0;
  private m_support?: ServiceOutcome<[isSupported: boolean]>;

  constructor(private readonly m_service: INativeService) {
    super();
    this.askLater(R7BluetoothService.UPDATE_INTERVAL);
  }

  checkSupportBLE(): ServiceOutcome<[isSupported: boolean]> {
    this.m_support ??= this.call('checkSupportBLE', this.m_service.getSupport())
      .then(({ SupportBLE }) => SupportBLE === true)
      .fail(() => {
        this.m_support = undefined;
      });
    return this.m_support;
  }

  service_init(): ServiceOutcome<[]> {
    const tell = (what: string) => (error: ServiceError) => this.m_log.error(`${what}: ${error}`);
    return this.service_registerForBootStart()
      .fail(tell('Cannot register for boot start'))
      .then(() => this.service_start().fail(tell('Cannot start service')))
      .then(() => this.service_enableTimer(SERVICE_PERIOD).fail(tell('Cannot enable timer')))
      .then(() => pause(STARTING_TIME).done(() => this.m_log.trace('Service is ready')));
  }

  service_registerForBootStart(): ServiceOutcome {
    return this.call('service_registerForBootStart', this.m_service.registerForBootStart());
  }

  service_deRegisterForBootStart(): ServiceOutcome {
    return this.call('service_deregisterForBootStart', this.m_service.deregisterForBootStart());
  }

  service_start(): ServiceOutcome {
    return this.call('service_start', this.m_service.startService());
  }

  service_stop(): ServiceOutcome {
    return this.call('service_stop', this.m_service.stopService());
  }

  service_enableTimer(period: number): ServiceOutcome {
    return this.call('service_enableTimer', this.m_service.enableTimer(period));
  }

  service_disableTimer(): ServiceOutcome {
    return this.call('service_disableTimer', this.m_service.disableTimer());
  }

  service_registerForUpdates(): ServiceOutcome {
    return this.call('service_registerForUpdates', this.m_service.registerForUpdates());
  }

  service_deRegisterForUpdates(): ServiceOutcome {
    return this.call('service_deRegisterForUpdates', this.m_service.deregisterForUpdates());
  }

  override r7c_setSelectedDevice(device: ServiceDevice | null): ServiceOutcome {
    this.m_deviceFrozenUntil = elapsed() + 2 * R7BluetoothService.UPDATE_INTERVAL;
    this.setState('r7c_selectedDevice', device);
    return this.doOperation('r7c_setSelectedDevice', device);
  }

  /** What a value holds is not logged: it may be a tracker's secret key. */
  protected doOperation(action: keyof ServiceOperations, value: unknown = null): ServiceOutcome {
    const id = ++this.m_lastId;
    const operation: Operation = { ...OPERATION_TEMPLATE, id, action, value };
    const dfd: PendingOperation['dfd'] = new Deferred();
    this.m_pending.push({ operation, dfd });
    this.call('doOperation:', this.m_service.setConfiguration({ operations: [operation] })).fail((error) => {
      this.m_pending = this.m_pending.filter((one) => one.dfd !== dfd);
      dfd.reject(error);
    });
    return dfd.promise();
  }

  private call<T>(label: string, request: Promise<T>): ServiceOutcome<Values<T>> {
    return fromPromise(
      request.catch(({ ErrorCode, ErrorMessage }: NativeFailure) => {
        const failure = { type: 'R7BluetoothServiceException', message: `${ErrorCode}, ${ErrorMessage}` };
        this.m_log.error(`${label}, error: ${JSON.stringify(failure)}`);
        throw toServiceError(failure);
      }),
    );
  }

  private askLater(interval: number): void {
    after(interval, () => this.ask());
  }

  private ask(): void {
    const lastId = this.m_lastId;
    this.call('service getStatus', this.m_service.getStatus())
      .done(() => this.askLater(R7BluetoothService.UPDATE_INTERVAL))
      .done((status) => {
        this.takeState(status);
        this.takeResults(status, lastId);
      })
      .fail(() => this.askLater(R7BluetoothService.RECOVERY_INTERVAL));
    if (elapsed() < this.m_nextNotice) return;
    this.m_nextNotice = elapsed() + R7BluetoothService.NOTIFY_APP_IS_ALIVE_INTERVAL;
    this.app_notifyIsAlive();
  }

  private takeState(status: R7ServiceStatus): void {
    this.takeValue('service_isRunning', status.ServiceRunning);
    this.takeValue('service_isTimerEnabled', status.TimerEnabled);
    this.takeValue('service_isRegisteredForBootStart', status.RegisteredForBootStart);
    this.takeValue('service_isRegisteredForUpdates', status.RegisteredForUpdates);
    const { Configuration: told } = status;
    if (!told) return;
    const names = (Object.keys(this.m_state) as (keyof ServiceState)[]).filter(
      (name) => !name.startsWith('service_'),
    );
    for (const name of names as (keyof ServiceConfiguration)[]) {
      if (name === 'ls_lastSendError' || name === 'r7c_lastDownloadLogError')
        this.takeValue(name, told[name] && toServiceError(told[name]));
      else if (name !== 'r7c_selectedDevice' || this.isDeviceCurrent(told[name]))
        this.takeValue(name, told[name] ?? null);
    }
  }

  private takeValue<K extends keyof ServiceState>(name: K, value: ServiceState[K]): void {
    if (value !== this.m_state[name]) this.setState(name, value);
  }

  private isDeviceCurrent(device: ServiceDevice | null): boolean {
    const isChosen = !!device && device.imei === this.m_state.r7c_selectedDevice?.imei;
    return isChosen || elapsed() >= this.m_deviceFrozenUntil;
  }

  private takeResults({ LatestResult, ServiceRunning }: R7ServiceStatus, lastId: number): void {
    for (const { id, action, isCompleted, error, retValue } of LatestResult?.operations ?? []) {
      const found = this.m_pending.find(
        ({ operation }) => operation.id === id && operation.action === action,
      );
      if (!found || !isCompleted) continue;
      this.m_pending = this.m_pending.filter((one) => one !== found);
      this.confirmLater({ ...found.operation, isCompleted, error });
      if (error) found.dfd.reject(toServiceError(error));
      else settle(found, retValue);
    }
    if (!ServiceRunning) this.dropPending(lastId);
  }

  /** Nobody does what was handed to a service that does not run. */
  private dropPending(lastId: number): void {
    const lost = this.m_pending.filter(({ operation }) => operation.id <= lastId);
    this.m_pending = this.m_pending.filter((one) => !lost.includes(one));
    const error = { type: 'R7BluetoothServiceException', message: 'The service does not run' };
    for (const { dfd } of lost) dfd.reject(toServiceError(error));
  }

  /** Those of the same second go together. */
  private confirmLater(operation: Operation): void {
    this.m_toConfirm.push(operation);
    after(CONFIRMATION_DELAY, () => {
      const operations = this.m_toConfirm.splice(0).map((one) => ({ ...one, isConfirmed: true }));
      if (operations.length) this.m_service.setConfiguration({ operations }).catch(() => undefined);
    });
  }
}

function settle({ operation, dfd }: PendingOperation, result: unknown): void {
  if (!result || !WITH_FRAMES.includes(operation.action)) {
    dfd.resolve(result);
    return;
  }
  const frame = new Command();
  try {
    frame.parsePacket(result as number[]);
  } catch (error) {
    dfd.reject(toServiceError({ type: 'FormatException', message: String(error) }));
    return;
  }
  dfd.resolve(frame);
}
