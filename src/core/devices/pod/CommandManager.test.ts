import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { ACTIVATION_STATUSES } from './ACTIVATION_STATUSES';
import { Command } from './Command';
import type { CommandManager } from './CommandManager';
import { Errors, type LinkOutcome, SOURCES } from './Errors';
import { FotaCommand } from './FotaCommand';
import { FWUpdater } from './FWUpdater';
import type { ICommand } from './ICommand';
import { KNOWN_DESCS } from './KNOWN_DESCS';
import { createLink } from './link.fixture';
import type { SimulatedR7 } from './simulation/SimulatedR7';

let link: ReturnType<typeof createLink>;
let manager: CommandManager;
let tracker: SimulatedR7;

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

/** Lets the clock run to the end of a request; answers its first value, or the code of its failure. */
async function end<T>(request: LinkOutcome<[T?, ...unknown[]]>, milliseconds = 200): Promise<unknown> {
  const ended = vi.fn();
  request.done((value) => ended(value)).fail(({ code }) => ended(code));
  await wait(milliseconds);
  return ended.mock.calls[0]?.[0] ?? (ended.mock.calls.length ? 'done' : 'pending');
}

beforeEach(async () => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date(2027, 0, 31, 8, 5, 9));
  link = createLink();
  manager = link.manager;
  manager.setR7Device(link.device);
  link.bluetooth.startScan();
  await wait(300);
  link.bluetooth.stopScan();
  link.device.updateFromBluetoothDevice(link.bluetooth.isScanned(link.device.name!)!);
  const address = link.device.macAddressOrUuiD!;
  await end(link.bluetooth.connect(address));
  await end(link.bluetooth.discover(address));
  await end(manager.subscribeOnBluetooth(), 1000);
  tracker = link.getTracker();
});
afterEach(() => vi.useRealTimers());

test('the tracker answers whoever knows its key, and nobody else', async () => {
  expect(String(await end(manager.ping()))).toBe('name:PING, id: 36');
  expect(await end(manager.getParameter(17, 0, 2))).toBe('ERROR_RESPONSE');
  const key = link.device.authKey;
  for (const wrong of [null, '12', '00'.repeat(16)]) {
    link.device.authKey = wrong;
    expect(await end(manager.authorize())).toBe('NOT_AUTHORIZED');
  }
  link.device.authKey = key;
  expect(await end(manager.authorize())).toBe('done');
  expect(String(await end(manager.getParameter(17, 0, 2)))).toBe('id: 17, offset: 0, size: 2, value: 3c 00');
});

test.each<[string, (manager: CommandManager) => Outcome, string]>([
  [
    'setTime',
    (one) => one.setTime(new Date(2027, 0, 1)).then((_, time) => time),
    String(new Date(2027, 0, 1)),
  ],
  ['getTime', (one) => one.getTime().then((_, time) => time), String(new Date(2027, 0, 31, 8, 5, 10))],
  ['getTrip', (one) => one.getTrip(), 'name:TRIP_STATUS, id: 16'],
  ['getLogPos', (one) => one.getLogPos(), 'name:LOG_POS_STATUS, id: 19'],
  ['setParameter', (one) => one.setParameter(27, 0, [100]), 'id: 27, offset: 0, size: 1, value: 64'],
  ['getParameter', (one) => one.getParameter(99, 0, 1), 'ERROR_RESPONSE'],
  ['getActivationStatus', (one) => one.getActivationStatus().then((answer) => answer.getData()), '4'],
  [
    'changeActivationStatus',
    (one) =>
      one
        .changeActivationStatus(ACTIVATION_STATUSES.ACTIVE, ACTIVATION_STATUSES.MAINTENANCE)
        .then((answer) => answer.getData()),
    '1',
  ],
  [
    'getVersion',
    (one) => one.getVersion(),
    'product: 7, protocol: transport: 1, application: 1, fw: label: 82, ver: 7, bank: 1',
  ],
  ['logInfo', (one) => one.logInfo(), 'AreaLogSize: 524288, UsedSize: 384, SentAndAcknowledged: 0'],
  [
    'sendCommand',
    (one) => one.sendCommand(Command.create(KNOWN_DESCS.VERSION_GET)),
    'name:VERSION_STATUS, id: 2',
  ],
  ['sendCommand', (one) => one.sendCommand(Command.create(KNOWN_DESCS.TRIP_STATUS)), 'name:ERROR, id: 3'],
  ['setFrame', (one) => one.setFrame('10 5x'), 'BAD_FORMAT'],
])('%s is answered', async (_, ask, answer) => {
  await end(manager.authorize());
  expect(String(await end(ask(manager)))).toBe(answer);
});

test('who gets no answer he can read has waited in vain', async () => {
  await end(manager.authorize());
  for (const fault of ['silent', 'damaged'] as const) {
    tracker.fault = fault;
    expect(await end(manager.getVersion(), 9_900)).toBe('pending');
    await wait(100);
    expect(await end(manager.getVersion(), 10_000)).toBe('OPERATION_TIMEOUT');
  }
  tracker.disconnect();
  expect(await end(manager.getVersion())).toBe('NetworkError');
  manager.setR7Device(null);
  expect(await end(manager.getVersion())).toBe('NOT_SELECTED_DEVICE');
});

test('half a frame is dropped when another begins, and so is what an earlier subscription still tells', async () => {
  const [first, second] = [vi.fn(), vi.fn()];
  const subscribe = vi.spyOn(link.radio, 'subscribe');
  for (const hear of [first, second]) {
    void hear;
    await end(manager.subscribeOnBluetooth(), 1000);
  }
  const [tellFirst, tellSecond] = subscribe.mock.calls.map(([, onValue]) => onValue);
  const ping = Command.create(KNOWN_DESCS.PING_GET).getPacket();
  manager.subscribe(first, second);
  tellFirst(ping);
  expect(first).not.toHaveBeenCalled();
  tellSecond(ping.slice(0, 9));
  tellSecond(ping);
  expect(first).toHaveBeenCalledOnce();
  // An IMEI in a form that nobody knows.
  tellSecond(ping.map((byte, index) => (index === 5 ? 0x33 : byte)));
  expect(second).toHaveBeenCalledOnce();
});

test('a packet of the log has its receipt only when it is saved', async () => {
  await end(manager.authorize());
  const saved: ICommand[] = [];
  const told = vi.fn();
  const disk = new Deferred<[], never>();
  const download = manager.downloadLog((packet) => {
    saved.push(packet);
    return saved.length === 2 ? disk : resolved();
  });
  expect(await end(download.progress(told))).toBe('pending');
  expect([saved.length, told.mock.calls.length]).toEqual([2, 1]);
  expect(saved[0].getImei()).toBe(link.device.imei);
  expect(String(told.mock.calls[0][1])).toBe('handle: 0, remaining: 6, size: 64');
  disk.resolve();
  expect(await end(download)).toBe('done');
  expect(saved.length).toBe(7);

  await wait(2000);
  const full = Errors.createError(SOURCES.LOG_STORAGE, '10');
  expect(await end(manager.downloadLog(() => rejected(full)))).toBe('10');
  expect(String(await end(manager.logInfo()))).toContain('UsedSize: 512, SentAndAcknowledged: 448');
  const stopped = manager.downloadLog(() => new Deferred());
  manager.stopDownloadLog();
  expect(await end(stopped, 0)).toBe('CANCELED');
});

const IMAGE = Int8Array.from({ length: 1000 }, (_, index) => index * 7);

test('a firmware reaches the tracker block by block, also one that it asks for twice', async () => {
  await end(manager.authorize());
  const write = vi.spyOn(link.radio, 'write');
  const update = manager.updateFirmware(IMAGE);
  await wait(2000);
  const again = Command.create(KNOWN_DESCS.FOTA_REQ, [3, 1, 0, 0]);
  tracker.send(again);
  tracker.send(again);
  expect(await end(update, 20_000)).toBe('done');
  expect(tracker.firmware).toEqual([...Uint8Array.from(IMAGE)]);
  const blocks = write.mock.calls.filter(([, bytes]) => bytes.length > 80);
  expect(blocks).toHaveLength(13);
  expect(String(await end(manager.getVersion()))).toContain('ver: 8');
});

test('what the tracker tells of an earlier update does not end this one', async () => {
  await end(manager.authorize());
  const update = manager.updateFirmware(IMAGE);
  await wait(2000);
  const late = new FotaCommand();
  late.setDesc(KNOWN_DESCS.FOTA_SU_END_RESPONSE);
  tracker.send(late);
  expect(await end(update)).toBe('pending');
});

test('a tracker that asks ahead gets the last block before the end', async () => {
  await end(manager.authorize());
  const write = vi.spyOn(link.radio, 'write');
  manager.updateFirmware(IMAGE.slice(0, 80));
  await wait(100);
  tracker.send(Command.create(KNOWN_DESCS.FOTA_REQ, [3, 2, 0, 0]));
  await wait(2000);
  const sizes = write.mock.calls.map(([, bytes]) => bytes.length);
  expect(Math.max(...sizes)).toBe(sizes.at(-2));
});

test.each<[string, () => void, string]>([
  ['it is stopped', () => manager.stopUpdatingFirmware(), 'CANCELED'],
  ['the link drops', () => tracker.disconnect(), 'UPDATE_FIRMWARE_ERROR'],
])('an update ends when %s, and goes on later', async (_, interrupt, code) => {
  await end(manager.authorize());
  expect(await end(manager.updateFirmware(IMAGE, true))).toBe('UPDATE_FIRMWARE_ERROR');
  const update = manager.updateFirmware(IMAGE);
  await wait(5000);
  interrupt();
  expect(await end(update)).toBe(code);
  const write = vi.spyOn(link.radio, 'write');
  await wait(2000);
  expect(write).not.toHaveBeenCalled();
  if (code !== 'CANCELED') return;
  expect(await end(manager.updateFirmware(IMAGE, true), 20_000)).toBe('done');
  expect(tracker.firmware).toEqual([...Uint8Array.from(IMAGE)]);
});

test('an update ends when the tracker refuses it or falls silent, and not for a long pause or another refusal', async () => {
  expect(await end(manager.updateFirmware(IMAGE))).toBe('UPDATE_FIRMWARE_ERROR');
  await end(manager.authorize());
  manager.setUpdateFirmwareTimeout(2 * FWUpdater.SILENCE_TIMEOUT);
  const update = manager.updateFirmware(IMAGE.slice(0, 80));
  expect(await end(manager.getParameter(99, 0, 1))).toBe('ERROR_RESPONSE');
  expect(await end(update, 2 * FWUpdater.SILENCE_TIMEOUT)).toBe('done');
  tracker.fault = 'silent';
  expect(await end(manager.updateFirmware(IMAGE), 3 * FWUpdater.SILENCE_TIMEOUT)).toBe(
    'UPDATE_FIRMWARE_ERROR',
  );
});
