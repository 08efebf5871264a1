import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { AccessLogManager } from './AccessLogManager';

let account: Account;
let manager: AccessLogManager;
let car: ITracker;
let van: ITracker;

beforeEach(async () => {
  account = await openAccount();
  manager = new AccessLogManager();
  await account.user.load();
  [car, van] = account.trackerManager.getTrackers().toArray();
});
afterEach(() => void vi.useRealTimers());

const readIds = (tracker: ITracker | null = null) =>
  manager
    .getAccessLog(tracker)
    .toArray()
    .map((visit) => visit.getAccessLogId());

test('the newest sessions come first, further pages join them', async () => {
  await manager.load(2);
  expect(readIds()).toEqual([121, 120]);
  await manager.load(2, undefined, true);
  expect(readIds()).toEqual([121, 120, 119, 118]);
  await manager.load(2, 1);
  expect(readIds()).toEqual([120, 119]);
});

test('older sessions that come after the log was begun anew leave no gap', async () => {
  await manager.load(2);
  await commands.breakNext(account.service, 'AccessLog.aspx', 'late');
  const late = readFailure(manager.load(2, 4, true));
  await expect.poll(() => commands.readRequests(account.service, 'AccessLog.aspx')).toHaveLength(2);
  await manager.load(2, 0);
  await commands.repair(account.service);
  await late;
  expect(readIds()).toEqual([121, 120]);
});

test('a session tells who had it, when and from where', async () => {
  await manager.load();
  const { accounts } = await commands.readWorld(account.service);
  const { id, visits } = accounts['anna.berg'];
  const visit = visits.find(({ byAdministrator }) => byAdministrator)!;
  const record = manager.getAccessLog(null).getItem(visit.id)!;
  expect([record.getUserId(), record.getAdminaccess()]).toEqual([id, true]);
  expect([record.getSessionStartTime(), record.getSessionEndTime()]).toEqual([visit.start, visit.end]);
  expect([record.getApplicationName(), record.getIpAddress()]).toEqual([visit.application, visit.address]);
});

test('the log goes back to the same day a year ago', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2096, 1, 29, 15, 30, 0, 700) });
  await manager.load(0, 30, false, true);
  const [{ fields }] = await commands.readRequests(account.service, 'AccessLog.aspx');
  expect(fields).toMatchObject({
    starttime: String(new Date(2095, 2, 1).getTime() / 1000),
    endtime: String(new Date(2096, 1, 29, 15, 30, 1).getTime() / 1000),
    limit: '10000',
    offset: '0',
  });
});

test('the answer belongs to the tracker that was selected when it was asked for', async () => {
  account.selected.tracker = car;
  const load = manager.load(1);
  account.selected.tracker = van;
  await load;
  expect([readIds(car).length, readIds(van).length, readIds().length]).toEqual([1, 0, 0]);
});

test('a failure tells its reason and leaves the log as it was', async () => {
  await manager.load(2);
  await commands.breakNext(account.service, 'AccessLog.aspx', { status: 500 });
  expect(await readFailure(manager.load(2))).toEqual(['httpError', 500, 'Internal Server Error']);
  expect(readIds()).toHaveLength(2);
});
