import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { after, elapsed, now } from '#platform/clock';
import { ERROR_CODES, Errors, SOURCES } from './Errors';
import type { ICommandManager } from './ICommandManager';
import { R7C_States } from './R7C_States';
import type { R7Device } from './R7Device';

const SECOND = 1000;
const HOUR = 3600 * SECOND;

/** After so long the tracker seems to be out of reach. */
const CONNECTION_IDLE_AFTER = 5 * SECOND;

/** What an operation works with. */
interface Link {
  bluetooth: IBluetooth;
  commandManager: ICommandManager;
  device: R7Device;
  /** The phone's user has just asked for the link, and may be asked which device is his tracker. */
  isAsked: boolean;
  /** Ends whatever waits for the phone's user or for the tracker to come near. */
  signal: AbortSignal;
  setState(state: R7C_States): void;
}

export interface Operation {
  id: string;
  /** Without it there is no link. */
  isRequired: boolean;
  /** In milliseconds. */
  timeout?: number;
  stateStart?: R7C_States;
  stateEnd?: R7C_States;
  run(link: Link): Promise<unknown>;
}

/** Waits so many milliseconds, or fails as soon as the signal comes. */
export function pause(milliseconds: number, signal?: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    after(milliseconds, resolve);
    signal?.addEventListener('abort', () => reject(signal.reason), { once: true });
    if (signal?.aborted) reject(signal.reason);
  });
}

export async function within<T>(milliseconds: number, job: Promise<T>): Promise<T> {
  const timeout = pause(milliseconds).then(() => {
    throw Errors.createError(SOURCES.R7_CONNECTOR, ERROR_CODES.OPERATION_TIMEOUT);
  });
  return Promise.race([job, timeout]);
}

/** Waits until the phone's user has switched Bluetooth on. */
async function initialize({ bluetooth, signal }: Link): Promise<void> {
  await bluetooth.initialize();
  const end = elapsed() + HOUR;
  while (!bluetooth.getIsEnabled()) {
    if (elapsed() > end) throw Errors.createError(SOURCES.R7_CONNECTOR, ERROR_CODES.BLUETOOTH_DISABLED);
    await pause(SECOND, signal);
  }
}

/** Finds the address behind the tracker's name. */
async function smartScan({ bluetooth, device, isAsked }: Link): Promise<void> {
  const find = () => bluetooth.isScanned(device.name ?? '');
  if (!find()) {
    await bluetooth.startScan([], !isAsked).progress(() => {
      if (find()) bluetooth.stopScan();
    });
  }
  const found = find();
  if (!found) throw Errors.createError(SOURCES.R7_CONNECTOR, ERROR_CODES.ANY_DEVICE_NOT_FOUND);
  device.updateFromBluetoothDevice(found);
}

/** Waits until the tracker comes into reach, as long as Bluetooth is on. */
async function connect({ bluetooth, device, signal, setState }: Link): Promise<void> {
  const address = device.macAddressOrUuiD!;
  const connection = Promise.resolve(bluetooth.connect(address)).then(() => true);
  const start = elapsed();
  try {
    while (!(await Promise.race([connection, pause(SECOND, signal)]))) {
      if (!bluetooth.getIsEnabled())
        throw Errors.createError(SOURCES.R7_CONNECTOR, ERROR_CODES.BLUETOOTH_DISABLED);
      if (elapsed() - start > HOUR)
        throw Errors.createError(SOURCES.R7_CONNECTOR, ERROR_CODES.OPERATION_TIMEOUT);
      if (elapsed() - start > CONNECTION_IDLE_AFTER) setState(R7C_States.CONNECTING_IDLE);
    }
  } catch (error) {
    bluetooth.disconnect(address);
    throw error;
  }
}

/** The steps to a link with the tracker, and back. */
export const OPS = {
  INIT: {
    id: 'INIT',
    isRequired: true,
    stateStart: R7C_States.INITIALIZING,
    stateEnd: R7C_States.INITIALIZED,
    run: initialize,
  },
  SMART_SCAN: {
    id: 'SMART_SCAN',
    isRequired: false,
    stateStart: R7C_States.SCANNING,
    run: smartScan,
  },
  CONNECT: {
    id: 'CONNECT',
    isRequired: true,
    stateStart: R7C_States.CONNECTING,
    stateEnd: R7C_States.CONNECTED,
    run: connect,
  },
  DISCOVER: {
    id: 'DISCOVER',
    isRequired: true,
    timeout: 10 * SECOND,
    stateStart: R7C_States.DISCOVERING,
    stateEnd: R7C_States.DISCOVERED,
    run: async ({ bluetooth, device }) => bluetooth.discover(device.macAddressOrUuiD!),
  },
  CM_SUBSCRIBE: {
    id: 'CM_SUBSCRIBE',
    isRequired: true,
    timeout: 10 * SECOND,
    stateStart: R7C_States.CM_SUBSCRIBING,
    run: async ({ commandManager }) => commandManager.subscribeOnBluetooth(),
  },
  CM_UNSUBSCRIBE: {
    id: 'CM_UNSUBSCRIBE',
    isRequired: false,
    timeout: 2 * SECOND,
    stateStart: R7C_States.CM_UNSUBSCRIBING,
    run: async ({ commandManager }) => commandManager.unsubscribeOnBluetooth(),
  },
  AUTHORIZE: {
    id: 'AUTHORIZE',
    isRequired: true,
    stateStart: R7C_States.AUTHORIZING,
    stateEnd: R7C_States.AUTHORIZED,
    run: async ({ commandManager }) => commandManager.authorize(),
  },
  PREPARE_SET_TIME: {
    id: 'PREPARE_SET_TIME',
    isRequired: false,
    stateStart: R7C_States.PREPARING,
    run: async ({ commandManager }) => commandManager.setTime(new Date(now())),
  },
  PREPARE_SET_PARAMS: {
    id: 'PREPARE_SET_PARAMS',
    isRequired: false,
    stateEnd: R7C_States.NONE,
    run: async ({ commandManager }) => commandManager.setParameter(27, 0, [100]),
  },
  DISCONNECT: {
    id: 'DISCONNECT',
    isRequired: false,
    stateStart: R7C_States.DISCONNECTING,
    stateEnd: R7C_States.DISCONNECTED,
    run: async ({ bluetooth, device }) => bluetooth.disconnect(device.macAddressOrUuiD!),
  },
  CLOSE: {
    id: 'CLOSE',
    isRequired: false,
    stateStart: R7C_States.CLOSING,
    stateEnd: R7C_States.CLOSED,
    run: async ({ bluetooth, device }) => bluetooth.close(device.macAddressOrUuiD!),
  },
} satisfies Record<string, Operation>;

type Flow = readonly Operation[];

export const MAIN_WORK_FLOW: Flow = [
  OPS.INIT,
  OPS.SMART_SCAN,
  OPS.CONNECT,
  OPS.DISCOVER,
  OPS.CM_SUBSCRIBE,
  OPS.AUTHORIZE,
  OPS.PREPARE_SET_TIME,
  OPS.PREPARE_SET_PARAMS,
];

export const STOPPING_FLOW: Flow = [OPS.CM_UNSUBSCRIBE, OPS.DISCONNECT, OPS.CLOSE];

/** Links anew from the ground up. */
export const DEFAULT_RESTORE_FLOW: Flow = [...STOPPING_FLOW, ...MAIN_WORK_FLOW];

const cutFlow = (operation: Operation): Flow =>
  DEFAULT_RESTORE_FLOW.slice(0, DEFAULT_RESTORE_FLOW.indexOf(operation));

/** What has to be done before a failed operation is worth another attempt; without an entry it is not. */
export const RESTORE_FLOW = new Map<Operation, Flow>([
  [OPS.CONNECT, [OPS.DISCONNECT, OPS.CLOSE, OPS.INIT]],
  [OPS.DISCOVER, [OPS.DISCONNECT, OPS.CLOSE, OPS.INIT, OPS.CONNECT]],
  [OPS.CM_SUBSCRIBE, cutFlow(OPS.CM_SUBSCRIBE)],
  [OPS.AUTHORIZE, cutFlow(OPS.AUTHORIZE)],
]);
