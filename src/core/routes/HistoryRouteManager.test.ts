import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { System } from '#core/system/System';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import { answered, hurryUntil } from '#platform/answers.fixture';
import { HistoryRouteCrmManager } from './crm/HistoryRouteCrmManager';
import { RouteEvent } from './events/RouteEvent';
import { HistoryRouteManager } from './HistoryRouteManager';
import type { IRoute } from './IRoute';
import { RouteLoader } from './RouteLoader';
import { RouteStatus } from './RouteStatus';

const HOUR = 3_600_000;
const YESTERDAY = new Date(Date.now() - 24 * HOUR).setHours(0, 0, 0, 0);

let account: Account;
let manager: HistoryRouteManager;
let route: IRoute;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance'] });
  // The frame timer starts anew, on the clock of this test.
  System.setBackgroundMode(false);
  manager = new HistoryRouteManager();
  manager.setParams(account);
  route = manager.createRoute(account.trackerManager.getTrackers().toArray()[1]);
  route.shrinkInterval(YESTERDAY, YESTERDAY + 24 * HOUR);
});
afterEach(() => {
  manager.release();
  vi.useRealTimers();
});

const countRequests = async (page: string) => (await commands.readRequests(account.service, page)).length;
const readOrders = async () => Object.values((await commands.readWorld(account.service)).routeOrders);

/** Nobody asks how far the orders are. */
async function expectNoRequests(): Promise<void> {
  const ask = vi.spyOn(window, 'fetch');
  await vi.advanceTimersByTimeAsync(20_000);
  expect(ask).not.toHaveBeenCalled();
  ask.mockRestore();
}

/** The service has prepared all that was ordered. */
async function finishOrders(): Promise<void> {
  await hurryUntil(async () => expect(await readOrders()).not.toEqual([]));
  const orders = (await readOrders()).map((order) => [order.id, { placed: 0 }]);
  await commands.changeWorld(account.service, { routeOrders: Object.fromEntries(orders) });
}

test('a route is ordered for its period, prepared, fetched and forgotten by the service', async () => {
  const statuses: unknown[] = [];
  route.on(RouteEvent.ROUTE_STATUS_CHANGED, () => statuses.push(route.getStatus()));
  const loading = manager.loadRoute(route);
  expect(route.getStatus()).toBe(RouteStatus.GENERATE);
  await finishOrders();
  await hurryUntil(() => expect(loading.state()).toBe('resolved'));
  const times = route.getPoints().map(({ gpsTime }) => gpsTime * 1000);
  expect(times.length).toBeGreaterThan(100);
  expect(times.every((time) => time >= YESTERDAY && time <= YESTERDAY + 24 * HOUR)).toBe(true);
  expect(route.getTotalDist()).toBeGreaterThan(1000);
  expect(statuses.at(-1)).toBe(RouteStatus.READY);
  await hurryUntil(async () => expect(await readOrders()).toEqual([]));
  await expectNoRequests();
});

test('routes are numbered, and can be ordered for a vehicle of which only the IMEI is known', async () => {
  const crmManager = new HistoryRouteCrmManager();
  crmManager.setParams(account);
  const imei = route.getImei()!;
  const [, second] = ['Van', 'Lorry'].map((name) => crmManager.createRoute(imei, name));
  expect([second.getId(), second.getName(), crmManager.getRoutes().getItem(2)]).toEqual([2, 'Lorry', second]);
  second.shrinkInterval(YESTERDAY, YESTERDAY + HOUR);
  const loading = crmManager.loadRoute(second);
  await finishOrders();
  await hurryUntil(() => expect(loading.state()).toBe('resolved'));
  expect(second.getPoints()).not.toEqual([]);
  crmManager.release();
});

const DONE = { route: { rid: 7, status: 'done' } };

test.each<[string, answers: Record<string, object>]>([
  ['is refused', { gr_get_route: { errorcode: 1 } }],
  ['is accepted without a number', { gr_get_route: {} }],
  ['fails', { gr_get_list: { route: [{ rid: 7, status: 'failed' }] } }],
  ['was deleted by somebody else', { gr_get_list: { route: { rid: 7, status: 'deleted' } } }],
  ['was cancelled by somebody else', { gr_get_list: { route: { rid: 7, status: 'canceled' } } }],
  ['is missing in the lists', { gr_get_list: { route: { rid: 8, status: 'done' } } }],
  ['cannot be followed', { gr_get_list: { errorcode: 1 } }],
  ['cannot be fetched', { gr_get_list: DONE, gr_get_file: { errorcode: 1 } }],
])('an order that %s has failed', async (_, answers) => {
  for (const [page, answer] of Object.entries({ gr_get_route: { route: { rid: 7 } }, ...answers })) {
    await commands.breakEvery(account.service, page, { body: JSON.stringify(answer) });
  }
  const loading = manager.loadRoute(route);
  await hurryUntil(() => expect(loading.state()).toBe('rejected'));
  expect(route.getStatus()).toBe(RouteStatus.FAILED);
});

test('once a route is fetched, no list can make it fail; an empty file is a route, too', async () => {
  const loader = new RouteLoader(route, account.user.getSessionId());
  loader.start();
  await hurryUntil(() => expect(loader.getId()).toBeTruthy());
  await finishOrders();
  await commands.breakNext(account.service, 'gr_get_file', { body: '{}' });
  loader.updateProgress({ orderStatus: 'done' });
  loader.updateProgress({ orderStatus: 'failed' });
  await hurryUntil(() => expect(loader.checkLoaded().state()).toBe('resolved'));
  expect([route.getStatus(), route.getPoints()]).toEqual([RouteStatus.READY, []]);
});

test('on a slow connection the questions for the orders do not queue up', async () => {
  await commands.breakNext(account.service, 'gr_get_list', 'late');
  manager.loadRoute(route);
  await hurryUntil(async () => expect(await countRequests('gr_get_list')).toBe(1));
  await expectNoRequests();
  await commands.repair(account.service);
  await hurryUntil(async () => expect(await countRequests('gr_get_list')).toBeGreaterThan(1));
});

test('nothing more is heard of a route that is deleted on its way, nor of those of a former user', async () => {
  const [deleted, left] = [route, manager.createRoute(route.getTracker()!)];
  left.shrinkInterval(YESTERDAY, YESTERDAY + HOUR);
  const loadings = [deleted, left].map((one) => manager.loadRoute(one));
  await hurryUntil(async () => expect(await countRequests('gr_get_list')).toBeGreaterThan(0));
  manager.deleteRoute(deleted);
  expect(manager.getRoutes().toArray()).toEqual([left]);
  manager.release();
  await answered();
  await expectNoRequests();
  expect([deleted.getStatus(), ...loadings.map((one) => one.state())]).toEqual([
    RouteStatus.CANCELED,
    'pending',
    'pending',
  ]);
});
