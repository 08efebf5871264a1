import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { System } from '#core/system/System';
import { Command } from './Command';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from './Errors';
import type { ILogStorage } from './ILogStorage';
import { createLink } from './link.fixture';
import { R7Connector } from './R7Connector';
import { R7Device } from './R7Device';

let link: ReturnType<typeof createLink>;
let connector: R7Connector;
const savePacket = vi.fn();

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

/** How a request has ended so far. */
function follow(request: LinkOutcome<unknown[]>): () => string {
  let end = 'pending';
  request.done(() => (end = 'done')).fail(({ code }: ErrorRecord) => (end = code!));
  return () => end;
}

/** The states and statuses that the connector goes through. */
function record(name: 'getState' | 'getStatus'): string[] {
  const seen: string[] = [];
  WatchHelper.addWatch(name, connector, ({ args: [value] }) => {
    if (value !== seen.at(-1)) seen.push(value as string);
  });
  return seen;
}

async function start(): Promise<void> {
  connector.setSelectedDevice(link.device);
  connector.start();
  await wait(10_000);
  expect(connector.getStatus()).toBe('READY');
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date(2027, 0, 31));
  // The frame timer starts anew, on the clock of this test, and slowly.
  System.setBackgroundMode(true);
  link = createLink();
  savePacket.mockReset().mockImplementation(() => resolved());
  const storage = { savePacket } as Partial<ILogStorage> as ILogStorage;
  connector = new R7Connector(link.bluetooth, link.manager, storage);
});
afterEach(() => {
  System.unRegister(connector);
  vi.useRealTimers();
});

test('a link is made step by step, and let go', async () => {
  const withoutDevice = follow(connector.start());
  expect([withoutDevice(), connector.getState()]).toEqual(['NOT_SELECTED_DEVICE', 'SELECT_DEVICE_REQUIRED']);
  connector.setSelectedDevice(link.device);
  const [states, statuses] = [record('getState'), record('getStatus')];
  const started = follow(connector.start());
  expect(connector.start()).toBe(connector.start());
  await wait(10_000);
  expect([started(), link.getTracker().parameters.get(27)]).toEqual(['done', [100]]);
  const stopped = follow(connector.stop());
  await wait(5000);
  expect(stopped()).toBe('done');
  expect(statuses).toEqual(['STARTING', 'READY', 'STOPPING', 'STOPPED']);
  expect(states).toEqual([
    ...['INITIALIZING', 'INITIALIZED', 'SCANNING', 'CONNECTING', 'CONNECTED', 'DISCOVERING', 'DISCOVERED'],
    ...['CM_SUBSCRIBING', 'AUTHORIZING', 'AUTHORIZED', 'PREPARING', 'NONE'],
    ...['CM_UNSUBSCRIBING', 'DISCONNECTING', 'DISCONNECTED', 'CLOSING', 'CLOSED'],
  ]);
});

test('a tracker out of reach is waited for, until a stop ends that at once; a start meanwhile comes after it', async () => {
  await start();
  connector.stop();
  await wait(5000);
  link.getTracker().isInReach = false;
  const first = follow(connector.start());
  await wait(2000);
  vi.setSystemTime(new Date(2027, 0, 30));
  await wait(60_000);
  expect([first(), connector.getState()]).toEqual(['pending', 'CONNECTING_IDLE']);
  const stopped = follow(connector.stop());
  const second = follow(connector.start());
  link.getTracker().isInReach = true;
  await wait(2000);
  expect([first(), stopped(), second()]).toEqual(['CANCELED', 'done', 'pending']);
  expect(connector.getError()).toBe(null);
  await wait(10_000);
  expect([second(), connector.getStatus()]).toEqual(['done', 'READY']);
});

test('a start that fails has tried to link anew three times, and lets go of the tracker', async () => {
  link.device.authKey = '00'.repeat(16);
  connector.setSelectedDevice(link.device);
  const connect = vi.spyOn(link.radio, 'connect');
  const started = follow(connector.start());
  await wait(60_000);
  expect([started(), connector.getStatus(), connector.getState()]).toEqual([
    'NOT_AUTHORIZED',
    'STOPPED',
    'ERROR',
  ]);
  expect(connect).toHaveBeenCalledTimes(4);
  expect(link.radio.getConnected()).toEqual([]);
  expect(connector.getLastDownloadLogError()?.getCategory()).toBe('auth');
});

test('a start that is asked for while a failed one still lets go comes after it', async () => {
  vi.spyOn(link.radio, 'isEnabled').mockRejectedValueOnce(new DOMException('Not now', 'NetworkError'));
  connector.setSelectedDevice(link.device);
  const failing = follow(connector.start());
  await vi.waitFor(() => expect(connector.getStatus()).toBe('STOPPING'));
  const second = follow(connector.start());
  await wait(10_000);
  expect([failing(), second(), connector.getStatus()]).toEqual(['NetworkError', 'done', 'READY']);
});

test('the start waits until Bluetooth is on', async () => {
  link.radio.isOn = false;
  connector.setSelectedDevice(link.device);
  const started = follow(connector.start());
  await wait(60_000);
  expect([started(), connector.getState()]).toEqual(['pending', 'INITIALIZING']);
  link.radio.isOn = true;
  await wait(10_000);
  expect(started()).toBe('done');
});

test('commands run one after the other, each half a second after the last', async () => {
  expect(follow(connector.executeCommand('ping'))()).toBe('NOT_READY');
  await start();
  const ping = vi.spyOn(link.manager, 'ping');
  const [first, second] = [
    follow(connector.executeCommand('ping')),
    follow(connector.executeCommand('getVersion')),
  ];
  expect([connector.getStatus(), connector.getState()]).toEqual(['BUSY', 'COMMAND_EXECUTING']);
  await wait(499);
  expect(ping).not.toHaveBeenCalled();
  await wait(100);
  expect([first(), second()]).toEqual(['done', 'pending']);
  await wait(600);
  expect([second(), connector.getStatus(), connector.getState()]).toEqual(['done', 'READY', 'NONE']);
});

test('a command that fails is tried again over a new link; when it is given up, so are those behind it', async () => {
  await start();
  link.getTracker().disconnect();
  const late = follow(connector.executeCommand('getVersion'));
  await wait(20_000);
  expect([late(), connector.getStatus()]).toEqual(['done', 'READY']);

  const silence = Errors.createError(SOURCES.COMMAND_MANAGER, ERROR_CODES.OPERATION_TIMEOUT);
  const getTrip = vi.spyOn(link.manager, 'getTrip').mockReturnValue(rejected(silence));
  const [failing, behind] = [
    follow(connector.executeCommand('getTrip')),
    follow(connector.executeCommand('ping')),
  ];
  await wait(60_000);
  expect([failing(), behind(), getTrip.mock.calls.length]).toEqual([
    'OPERATION_TIMEOUT',
    'PREVIOUS_REJECTED',
    4,
  ]);
  expect([connector.getStatus(), connector.getState()]).toEqual(['STOPPED', 'ERROR']);
  expect(connector.getError()).toBe(silence);
  expect(link.radio.getConnected()).toEqual([]);
});

test('a command that is refused, or can not be read, ends alone', async () => {
  await start();
  const ends = [
    follow(connector.executeCommand('getParameter', true, 99, 0, 1)),
    follow(connector.executeCommand('setFrame', false, 'x')),
    follow(connector.executeCommand('ping')),
  ];
  await wait(3000);
  expect(ends.map((end) => end())).toEqual(['ERROR_RESPONSE', 'BAD_FORMAT', 'done']);
  expect(connector.getStatus()).toBe('READY');
});

test('a command without a new link is tried once', async () => {
  await start();
  link.getTracker().disconnect();
  const command = follow(connector.executeCommand('setFrame', false, '1055'));
  await wait(5000);
  expect([command(), connector.getStatus()]).toEqual(['NetworkError', 'STOPPED']);
});

test.each<[string, () => LinkOutcome, string]>([
  ['who asks for its end', () => connector.executeCommand('stopDownloadLog'), 'READY'],
  ['who stops the link', () => connector.stop(), 'STOPPED'],
])('a download ends at once for %s, and is not tried again', async (_, end, status) => {
  await start();
  savePacket.mockImplementation(() => new Deferred());
  const download = follow(connector.downloadLog());
  await wait(1000);
  expect([download(), connector.getIsDownloadingLog()]).toEqual(['pending', true]);
  end();
  await wait(5000);
  expect([download(), connector.getIsDownloadingLog(), connector.getStatus()]).toEqual([
    'CANCELED',
    false,
    status,
  ]);
  expect(connector.getLastDownloadLogError()).toBe(null);
});

test('a full phone ends the download, not the link', async () => {
  await start();
  savePacket.mockImplementation(() => rejected({ code: 10, message: 'Full' }));
  const download = follow(connector.downloadLog());
  await wait(1000);
  expect([download(), connector.getStatus(), savePacket.mock.calls.length]).toEqual(['10', 'READY', 1]);
  expect(connector.getLastDownloadLogError()?.message).toBe('Full');
});

test('while its service runs, the connector links and downloads by itself', async () => {
  connector.setSelectedDevice(link.device);
  connector.setAutoDownloadLogInterval(10_000);
  connector.service_start();
  await wait(25_000);
  const count = savePacket.mock.calls.length;
  expect(count).toBeGreaterThan(5);
  expect(connector.getLastDownloadLogTime()).toBeGreaterThan(0);
  await wait(20_000);
  expect(savePacket.mock.calls.length).toBeGreaterThan(count);
  connector.service_stop();
  await wait(60_000);
  expect([connector.getStatus(), connector.getState(), connector.get_service_isRunning()]).toEqual([
    'STOPPED',
    'CLOSED',
    false,
  ]);
});

test('only who has just asked for the link is asked for the tracker', async () => {
  const startScan = vi
    .spyOn(link.radio, 'startScan')
    .mockRejectedValue(new DOMException('The user turned away', 'NotFoundError'));
  connector.setSelectedDevice(link.device);
  connector.setAutoDownloadLogInterval(10_000);
  connector.service_start();
  await wait(30_000);
  const areQuiet = startScan.mock.calls.map(([, , isQuiet]: unknown[]) => isQuiet);
  expect(areQuiet).toEqual([false, true, true]);
});

test('what was wished for last holds, also while the link still stops', async () => {
  const on = () => {
    connector.service_start();
    return follow(connector.start());
  };
  connector.setSelectedDevice(link.device);
  on();
  await wait(10_000);
  connector.service_stop();
  const again = on();
  await wait(20_000);
  expect([again(), connector.get_service_isRunning(), connector.getStatus()]).toEqual([
    'done',
    true,
    'READY',
  ]);
  connector.service_stop();
  const takenBack = on();
  connector.service_stop();
  await wait(20_000);
  expect([takenBack(), connector.get_service_isRunning(), connector.getStatus()]).toEqual([
    'CANCELED',
    false,
    'STOPPED',
  ]);
});

test('the link moves to a new device when the old one is let go', async () => {
  await start();
  connector.downloadLog();
  await wait(5000);
  expect(connector.getLastDownloadLogTime()).toBeGreaterThan(0);
  const other = new R7Device();
  other.updateFromTracker({ getImei: () => '350000000031346', getAuthKey: () => '00'.repeat(16) });
  const heard = vi.fn();
  WatchHelper.addWatch('getSelectedDevice', connector, heard);
  connector.setSelectedDevice(other);
  connector.setSelectedDevice(link.device);
  expect(heard).not.toHaveBeenCalled();
  await wait(20_000);
  expect(heard).toHaveBeenCalledOnce();
  expect([connector.getSelectedDevice(), connector.getStatus()]).toEqual([link.device, 'READY']);
  connector.setSelectedDevice(null);
  await wait(5000);
  expect([connector.getSelectedDevice(), connector.getStatus()]).toEqual([null, 'STOPPED']);
  // Nothing has come from any other yet.
  connector.setSelectedDevice(other);
  expect(connector.getLastDownloadLogTime()).toBe(0);
});

test('a packet that does not name its tracker is kept under the one that it came from', async () => {
  await start();
  vi.spyOn(Command.prototype, 'getImei').mockReturnValue(null);
  connector.downloadLog();
  await wait(1000);
  expect(savePacket).toHaveBeenCalledWith(expect.anything(), link.device.imei);
  vi.restoreAllMocks();
});

test('the report holds the latest rows of the log', () => {
  connector.eraseLog();
  for (let index = 0; index < 402; index++) connector.setSelectedDevice(index % 2 ? null : link.device);
  expect(connector.getLogText().split('\r\n')).toHaveLength(203);
});
