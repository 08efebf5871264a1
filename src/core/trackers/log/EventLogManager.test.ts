import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import '#core/resources/imageTable';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { EventLog } from './EventLog';
import { EventLogManager } from './EventLogManager';

let account: Account;
let manager: EventLogManager;
let tracker: ITracker;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  manager = new EventLogManager();
  manager.setParams(account);
  [tracker] = account.trackerManager.getTrackers().toArray();
});

const answer = (...events: Record<string, string>[]) => {
  const write = (event: object) => Object.entries(event).map(([name, text]) => `<${name}>${text}</${name}>`);
  const list = events.map((event) => `<event>${write(event).join('')}</event>`);
  return commands.breakNext(account.service, 'EventsGet.aspx', {
    body: `<root><events>${list.join('')}</events></root>`,
  });
};

test('the newest event comes first, those of one second as the server has them', async () => {
  await answer(
    { name: 'a', time: '1700000000' },
    { name: 'b', time: '1700000001' },
    { name: 'never' },
    { name: 'c', time: '1700000000' },
    { name: 'd', time: '1700000002' },
  );
  const events = await manager.load(tracker, 1, 2);
  expect(events.map((event) => event.getName())).toEqual(['d', 'b', 'a', 'c', 'never']);
  expect(manager.getCollection().getItem(tracker.getImei())).toBe(events);
});

test('an event has the pictures of its name, if there are any, and of its kind', async () => {
  await answer(
    { time: '3', codename: 'IgnitionOn', eventtypeid: '3' },
    { time: '2', codename: 'Unheard', eventtypeid: '9' },
  );
  const [known, unknown] = await manager.load(tracker, 1, 2);
  expect([known, unknown].map((event) => event.getCodeNameIcons()?.faIcon?.style)).toEqual([
    'keyGreen',
    undefined,
  ]);
  expect(unknown.getTypeIcons()).toBeDefined();
});

test('an event knows the address of its place, and asks for it once', async () => {
  const day = 24 * 60 * 60;
  const now = Math.floor(Date.now() / 1000);
  const [event] = await manager.load(tracker, now - day, now);
  const [address] = await Promise.all([event.getAddress(), event.getAddress()]);
  expect(address.getFullAddress()).toMatch(/, \d+, Hamburg$/);
  expect(await commands.readRequests(account.service, 'geocoding/')).toHaveLength(1);
});

test('a failed load leaves the events of the one before', async () => {
  const events = await manager.load(tracker, 0, 1);
  await commands.breakNext(account.service, 'EventsGet.aspx', { status: 500 });
  expect(await readFailure(manager.load(tracker, 0, 1))).toEqual(['httpError', 500, 'Internal Server Error']);
  expect(manager.getCollection().getItem(tracker.getImei())).toBe(events);
});

test.each([
  [{ longitude: '9.5', latitude: '53.25' }, [53.25, 9.5]],
  [{ longitude: ['9.5', '1'], latitude: ['53.25', '2'] }, [53.25, 9.5]],
  [{ longitude: '9.5' }, undefined],
  [{ longitude: '', latitude: '53.25' }, undefined],
])('an event at %j happened at %j', (place, expected) => {
  const event = new EventLog();
  event.loadFromData(place);
  const found = event.getGeoPos();
  expect(found && [found.lat, found.lng]).toEqual(expected);
  if (!found) expect(event.getAddress().state()).toBe('rejected');
});

test('the record of a position tells when and where an event was', () => {
  const event = new EventLog();
  event.loadFromData({ name: 'Towed', time: '3' });
  event.loadFromDataPosition({
    position: { point: { time: '1700000000.5', longitude: ['9.5', '1'], latitude: '53.25' } },
  });
  expect([event.getName(), event.getTime(), event.getGeoPos()?.lng]).toEqual(['Towed', 1_700_000_000, 9.5]);
});
