import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { resolved } from '#core/base/Deferred';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import { createLink } from '#core/devices/pod/link.fixture';
import { R7Connector } from '#core/devices/pod/R7Connector';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { System } from '#core/system/System';
import type { ServiceOutcome } from './IR7BluetoothService';
import { R7BluetoothService } from './R7BluetoothService';
import { R7BluetoothServiceEmulator } from './R7BluetoothServiceEmulator';

const storage = {
  getAutoSend: () => false,
  getState: () => 'IDLING',
  getPath: () => 'corvane/',
  getTotalSize: () => 2048,
  getLastSendTime: () => null,
  getLastSendError: () => ({ code: 500, message: 'Broken' }),
  savePacket: () => resolved(),
} as Partial<ILogStorage> as ILogStorage;

let link: ReturnType<typeof createLink>;
let connector: R7Connector;
let native: R7BluetoothServiceEmulator;
let service: R7BluetoothService;

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

/** How a request has ended so far. */
function follow(request: ServiceOutcome): () => unknown {
  let end: unknown = 'pending';
  request.done((value) => (end = value)).fail((error) => (end = [error.getCategory(), error.message]));
  return () => end;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date(2027, 0, 31));
  System.setBackgroundMode(true);
  link = createLink();
  connector = new R7Connector(link.bluetooth, link.manager, storage);
  native = new R7BluetoothServiceEmulator(connector, storage);
  service = new R7BluetoothService(native);
});
afterEach(() => {
  System.unRegister(connector);
  vi.useRealTimers();
});

const device = () => ({ imei: link.device.imei!, authKey: link.device.authKey! });

async function start(): Promise<void> {
  const started = follow(service.service_init());
  await wait(1000);
  expect(started()).toBe(undefined);
  service.r7c_setSelectedDevice(device());
  const linked = follow(service.r7c_start());
  await wait(12_000);
  expect([linked(), service.get_r7c_status()]).toEqual([undefined, 'READY']);
}

test('the service links the tracker, and its state can be watched', async () => {
  const states: unknown[] = [];
  WatchHelper.addWatch('get_r7c_state', service, ({ args: [state] }) => states.push(state));
  await start();
  expect(states).toContain('DISCOVERING');
  expect([service.get_service_isRunning(), service.get_service_isRegisteredForBootStart()]).toEqual([
    true,
    true,
  ]);
  expect([service.get_ls_totalSize(), service.get_ls_lastSendError()?.getCategory()]).toEqual([
    2048,
    'other',
  ]);
  expect(service.get_r7c_selectedDevice()).toMatchObject({ ...device(), name: link.device.name });
});

test('answers come with the status, and are confirmed', async () => {
  await start();
  const [version, ping, wrong] = [
    follow(service.r7c_receiveVersion()),
    follow(service.r7c_sendPing()),
    follow(service.r7c_receiveParameter({ id: 99, offset: 0, size: 1, values: [] })),
  ];
  await wait(3000);
  expect(version()).toEqual({ product: 7, transport: 1, application: 1, label: 82, ver: 7, bank: 1 });
  expect(String(ping())).toBe('name:PING, id: 36');
  await wait(60_000);
  expect(wrong()).toEqual(['other', expect.stringContaining('ERROR_RESPONSE')]);
  const { LatestResult } = await native.getStatus();
  expect(LatestResult?.operations).toEqual([]);
});

test('what waits for a service that has died has failed, and no number comes twice', async () => {
  await start();
  const setConfiguration = vi.spyOn(native, 'setConfiguration');
  link.getTracker().fault = 'silent';
  const waiting = follow(service.r7c_receiveTrip());
  await wait(2000);
  expect(waiting()).toBe('pending');
  native.stopService();
  await wait(2000);
  expect(waiting()).toEqual(['bluetooth', 'The service does not run']);

  const next = new R7BluetoothService(native);
  next.r7c_eraseLog();
  const ids = setConfiguration.mock.calls.flatMap(([{ operations }]) => operations.map(({ id }) => id));
  expect(new Set(ids).size).toBe(ids.length);
});

test('a phone that refuses is asked again', async () => {
  const failure = { ErrorCode: 5, ErrorMessage: 'Not now' };
  vi.spyOn(native, 'getSupport').mockRejectedValueOnce(failure);
  vi.spyOn(native, 'registerForBootStart').mockRejectedValueOnce(failure);
  vi.spyOn(native, 'getStatus').mockRejectedValueOnce(failure);
  const [support, started] = [follow(service.checkSupportBLE()), follow(service.service_init())];
  await wait(0);
  expect([support(), started()]).toEqual([
    ['bluetooth', '5, Not now'],
    ['bluetooth', '5, Not now'],
  ]);
  expect(await new Promise((resolve) => service.checkSupportBLE().done(resolve))).toBe(true);
  await wait(2900);
  expect(service.get_ls_path()).toBe(null);
  await wait(200);
  expect(service.get_ls_path()).toBe('corvane/');
});

test('a status from before does not undo the choice of a tracker', async () => {
  await start();
  const { Configuration } = await native.getStatus();
  const status = { ...(await native.getStatus()), Configuration };
  vi.spyOn(native, 'getStatus').mockResolvedValue(status);
  service.r7c_setSelectedDevice({ imei: '1', authKey: '' });
  await wait(1500);
  expect(service.get_r7c_selectedDevice()?.imei).toBe('1');
  await wait(1500);
  expect(service.get_r7c_selectedDevice()?.imei).toBe(link.device.imei);
});

test('a clock that is set back keeps nothing from the service', async () => {
  await start();
  const notify = vi.spyOn(service, 'app_notifyIsAlive');
  vi.setSystemTime(new Date(2027, 0, 30));
  await wait(32_000);
  expect(notify).toHaveBeenCalledOnce();
});
