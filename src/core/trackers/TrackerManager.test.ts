import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { ICurrentRouteManager } from '#core/routes/ICurrentRouteManager';
import type { IRoute } from '#core/routes/IRoute';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { System } from '#core/system/System';
import { type Account, signIn, signOut } from './account.fixture';
import type { ITracker } from './ITracker';
import type { TrackerManager } from './TrackerManager';
import { TrackerStatus } from './TrackerStatus';

let account: Account;
let manager: TrackerManager;
let car: ITracker;
let van: ITracker;

beforeEach(async () => {
  account = await signIn();
  manager = account.trackerManager;
  await account.user.load();
  [car, van] = manager.getTrackers().toArray();
});
afterEach(() => signOut(account));

const names = () =>
  manager
    .getTrackers()
    .toArray()
    .map((tracker) => tracker.getName());

const makePoint = () =>
  Object.assign(new RoutePoint(), { gpsTime: System.getServerTime() / 1000, satsGps: 9, lat: 55, lng: 37 });

test('an account load brings the trackers, and what their tariffs allow', () => {
  expect(names()).toEqual(['Silver estate', 'Delivery van 2', 'Motorbike']);
  const gates = manager
    .getTrackers()
    .toArray()
    .map((tracker) => [tracker.getMonitoringBlocked(), tracker.getRouteEnabled()]);
  expect(gates).toEqual([
    [false, true],
    [false, true],
    [true, false],
  ]);
  expect(manager.getTrackerByProfileId('70002')).toBe(van);
  expect(manager.getTrackerByProfileId(1)).toBeUndefined();
});

test('the next load keeps the trackers that stay, drops the others and tells it once', async () => {
  const listener = vi.fn();
  manager.getTrackers().onCBChange(listener);
  car.setMonitoringEnabled(true);
  await account.user.load();
  expect(listener).not.toHaveBeenCalled();

  await commands.changeWorld(account.service, {
    accounts: { 'anna.berg': { vehicles: [car.getImei()] } },
    vehicles: { [car.getImei()]: { name: 'Grey estate', services: { Observation: 2 } } },
  });
  await account.user.load();
  expect(listener).toHaveBeenCalledTimes(1);
  expect([names(), manager.getTrackers().getItemAt(0)]).toEqual([['Grey estate'], car]);
  expect([car.getMonitoringEnabled(), car.getStatus()]).toEqual([true, TrackerStatus.MONITORING_BLOCKED]);
  expect(manager.getTrackerByProfileId(70_002)).toBeUndefined();
});

test('positions grow old while time passes', () => {
  car.setMonitoringEnabled(true);
  car.setRoutePoint(makePoint());
  System.setServerTime(System.getServerTime() + 601_000);
  manager.update(10_000);
  expect(car.getStatus()).toBe(TrackerStatus.SLEEP);
  System.setServerTime(System.getServerTime() - 601_000);
  manager.update(9_999);
  expect(car.getStatus()).toBe(TrackerStatus.SLEEP);
  manager.update(1);
  expect(car.getStatus()).toBe(TrackerStatus.OK);
});

test('the live routes move the trackers, until the manager is released', async () => {
  const routes = new HashTableCollection<IRoute>();
  manager.setParams({
    currentRouteManager: { getRoutes: () => routes } as Partial<ICurrentRouteManager> as ICurrentRouteManager,
  });
  const route = new Route(car.getImei(), car);
  routes.addItem(car.getImei(), route);
  car.setMonitoringEnabled(true);

  const [first, last] = [makePoint(), makePoint()];
  route.setPoints([first]);
  last.gpsTime += 1;
  route.addPoints([last]);
  await vi.waitFor(() => expect(car.getRoutePoint()).toBe(last));
  route.setPoints([]);
  await vi.waitFor(() => expect(car.getStatus()).toBe(TrackerStatus.NO_DATA));
  expect(car.getPos()?.lat).toBe(55);

  const refresh = vi.spyOn(manager, 'update');
  manager.release();
  route.setPoints([first]);
  await commands.changeWorld(account.service, { vehicles: { [car.getImei()]: { name: 'New' } } });
  await account.user.load();
  expect([car.getRoutePoint(), car.getName()]).toEqual([undefined, 'Silver estate']);
  expect(refresh).not.toHaveBeenCalled();
});

test('a tracker is added with what is known of it and further fields', async () => {
  await Promise.allSettled([manager.addTracker(car, { rateid: 12 })]);
  const [request] = await commands.readRequests(account.service, 'TrackerAdd.aspx');
  expect([request.method, request.fields]).toMatchObject([
    'POST',
    { imei: car.getImei(), iconid: '1', name: 'Silver estate', comment: '', rateid: '12' },
  ]);
});

test('without a SIM nothing is sent', async () => {
  const onFail = vi.fn();
  manager.addTrackerWithSim('35').fail(onFail);
  manager.assignTrackerWithSim({ sessionid: '1', imei: '35' }).fail(onFail);
  expect(onFail.mock.calls).toEqual(Array(2).fill([undefined, 'errorGettingPhoneNumber']));
});
