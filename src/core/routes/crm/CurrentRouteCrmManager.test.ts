import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { CurrentRouteManager } from '#core/routes/admin/CurrentRouteManager';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import { CurrentRouteCrmManager } from './CurrentRouteCrmManager';

let account: Account;

beforeEach(async () => {
  account = await openAccount();
});

test.each([
  ['the account service', CurrentRouteCrmManager, 'gr_get_route_syn'],
  ['single positions', CurrentRouteManager, 'tavro_gr/'],
])('a watched tracker has a live route of %s, the others none', async (_, Manager, path) => {
  const manager = new Manager();
  const { user, trackerManager } = account;
  manager.setParams({ user, trackerManager });
  await user.load();
  const [car, van] = trackerManager.getTrackers().toArray();
  car!.setMonitoringEnabled(true);
  const getRoute = (imei: string) => manager.getRoutes().getItem(imei)!;
  await expect.poll(() => getRoute(car!.getImei())?.getLastPoint()?.lat).toBeCloseTo(53.5, 0);
  expect(getRoute(car!.getImei()).getImei()).toBe(car!.getImei());
  expect(getRoute(van!.getImei()).getLastPoint()).toBeUndefined();
  const points = getRoute(car!.getImei()).getPoints().length;
  manager.update(20_000);
  await expect
    .poll(async () => (await commands.readRequests(account.service, path)).length)
    .toBeGreaterThan(1);
  expect(getRoute(car!.getImei()).getPoints().length).toBeGreaterThanOrEqual(points);
  manager.release();
});
