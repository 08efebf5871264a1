import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { resolved } from '#core/base/Deferred';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import { createLink } from '#core/devices/pod/link.fixture';
import { R7Connector } from '#core/devices/pod/R7Connector';
import { startOwnService } from '#core/net/service.fixture';
import { System } from '#core/system/System';
import { putApp } from '#core/user/putApp.fixture';
import { answered, hurryUntil } from '#platform/answers.fixture';
import { ServerCommandManager } from './ServerCommandManager';

let service: string;
let imei: string;
let link: ReturnType<typeof createLink>;
let connector: R7Connector;
const savePacket = vi.fn(() => resolved());
const storage = { savePacket } as Partial<ILogStorage> as ILogStorage;

const readResults = async () => {
  const requests = await commands.readRequests(service);
  const results = requests.filter(({ method }) => method === 'PUT');
  return results.map(({ path, fields }) => [
    path.split(':')[1],
    fields['command[sent]'],
    fields['command[replied]'],
  ]);
};

beforeAll(async () => {
  service = await startOwnService();
  putApp({ getIsBackgroundModeActive: () => false });
});
beforeEach(async () => {
  localStorage.clear();
  savePacket.mockClear();
  const { vehicles } = await commands.readWorld(service);
  const tracker = Object.values(vehicles).find(({ unit }) => unit === 'KeltR7')!;
  imei = tracker.imei;
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  System.setBackgroundMode(true);
  link = createLink({ imei, authKey: tracker.authKey! });
  connector = new R7Connector(link.bluetooth, link.manager, storage);
  connector.setSelectedDevice(link.device);
});
afterEach(async () => {
  System.unRegister(connector);
  vi.useRealTimers();
  // What the last answer tells is written down, too.
  await answered();
});

const VERSION_REQUEST = '105501015523060800781003f4290e0a';

const putFrames = (...waitingFrames: { id: number; data: string }[]) =>
  commands.changeWorld(service, { vehicles: { [imei]: { waitingFrames } } });

test('frames that wait reach the tracker one by one, and the service hears what became of them', async () => {
  await putFrames(
    { id: 1, data: '1055' },
    { id: 2, data: VERSION_REQUEST },
    { id: 3, data: VERSION_REQUEST },
  );
  const relay = new ServerCommandManager(connector, storage);
  relay.start();
  await vi.advanceTimersByTimeAsync(120_000);
  expect(await readResults()).toEqual([]);

  connector.service_start();
  connector.start();
  await hurryUntil(async () => expect(await readResults()).toEqual([['1', 'false', 'false']]));
  await hurryUntil(async () => expect(await readResults()).toContainEqual(['2', 'true', 'true']));
  expect(savePacket.mock.calls).toEqual([[expect.anything(), imei]]);
  link.getTracker().fault = 'silent';
  await hurryUntil(async () => expect(await readResults()).toContainEqual(['3', 'true', 'false']));
  expect(savePacket).toHaveBeenCalledOnce();
  relay.stop();
});

test('a frame that the service tells of twice is taken once, and a hole in its list does no harm', async () => {
  const frame = { id: 5, data: '1055' };
  await commands.breakNext(service, 'commands/check', { body: JSON.stringify([frame, null, frame]) });
  await putFrames(frame);
  const relay = new ServerCommandManager(connector, storage);
  relay.start();
  connector.service_start();
  await hurryUntil(async () => expect(await readResults()).toContainEqual(['5', 'false', 'false']));
  await vi.advanceTimersByTimeAsync(130_000);
  expect((await readResults()).filter(([id]) => id === '5')).toHaveLength(1);
  relay.stop();
});

test('a report whose answer got lost, and which the service then refuses, holds up no other and ends', async () => {
  await putFrames({ id: 10, data: VERSION_REQUEST }, { id: 11, data: VERSION_REQUEST });
  await commands.breakNext(service, 'commands/:10', 'late');
  const relay = new ServerCommandManager(connector, storage);
  relay.start();
  connector.service_start();
  connector.start();
  await hurryUntil(async () => expect(await readResults()).toContainEqual(['10', 'true', 'true']));
  // Until the answer is given up
  vi.advanceTimersByTime(30_000);
  await hurryUntil(async () => expect(await readResults()).toContainEqual(['11', 'true', 'true']));
  await hurryUntil(() => expect(localStorage.getItem('ServerCommandManager_commandResults')).toBe('{}'));
  relay.stop();
});

test('what waits outlives the application, and is taken only once', async () => {
  await putFrames({ id: 4, data: VERSION_REQUEST });
  await commands.breakEvery(service, ':4', { status: 500 });
  const countReports = async () => (await commands.readRequests(service, ':4')).length;
  const first = new ServerCommandManager(connector, storage);
  first.start();
  connector.service_start();
  connector.start();
  await hurryUntil(async () => expect(await countReports()).toBe(2));
  first.stop();
  expect(savePacket).toHaveBeenCalledOnce();

  await commands.repair(service);
  const second = new ServerCommandManager(connector, storage);
  second.start();
  await hurryUntil(async () => expect(await countReports()).toBe(3));
  expect(savePacket).toHaveBeenCalledOnce();
  await hurryUntil(() => expect(localStorage.getItem('ServerCommandManager_commandResults')).toBe('{}'));
  second.stop();
});
