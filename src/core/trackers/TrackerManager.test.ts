import { beforeEach, describe, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { resolved } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { ICurrentRouteManager } from '#core/routes/ICurrentRouteManager';
import type { IRoute } from '#core/routes/IRoute';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { System } from '#core/system/System';
import { TelephoneNumber } from '#core/utils/TelephoneNumber';
import { type Account, openAccount, readFailure } from './account.fixture';
import type { ITracker } from './ITracker';
import { Tracker } from './Tracker';
import type { TrackerManager } from './TrackerManager';
import { TrackerStatus } from './TrackerStatus';

let account: Account;
let manager: TrackerManager;
let car: ITracker;
let van: ITracker;

beforeEach(async () => {
  account = await openAccount();
  manager = account.trackerManager;
  await account.user.load();
  [car, van] = manager.getTrackers().toArray();
});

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

test('a name of digits is one, and an entry without an IMEI no tracker', async () => {
  const trackers = [{}, { imei: '357000000000011', name: 911 }];
  const body = JSON.stringify({ user: { login: 'anna.berg' }, trackers });
  await commands.breakNext(account.service, 'AccountInfoV2.aspx', { body });
  await account.user.load();
  expect(names()).toEqual(['911']);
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

describe('a tracker is added', () => {
  const TRAILER = { imei: '357000000000011', name: 'Trailer', icon: 4, comment: 'For the boat' };
  let trailer: Tracker;

  beforeEach(() => {
    trailer = new Tracker(account.user);
    trailer.loadFromData(TRAILER);
  });

  const readAdded = async () => (await commands.readWorld(account.service)).vehicles[TRAILER.imei];

  test('by the customer, who then activates it', async () => {
    await manager.addTracker(trailer, { name: 'Boat trailer' });
    await account.user.load();
    const added = manager.getTrackers().getItem(TRAILER.imei)!;
    expect([added.getName(), added.getComment(), added.getIconId()]).toEqual([
      'Boat trailer',
      'For the boat',
      4,
    ]);
    expect(added.getIsActivated()).toBe(false);

    const [sessionId, trackerProfileId] = [account.user.getSessionId()!, String(added.getProfileId())];
    await manager.activateTracker({ sessionId, imei: added.getImei(), trackerProfileId, rateid: '11' });
    await account.user.load();
    expect(added.getIsActivated()).toBe(true);
  });

  test('by an operator, who keeps his key to himself', async () => {
    const { operatorKey } = await commands.readWorld(account.service);
    await manager.addTrackerByKey(trailer, operatorKey, '11', account.user.getId()!);
    expect(await readAdded()).toMatchObject({ name: 'Trailer', rate: '11' });
    const [request] = await commands.readRequests(account.service, 'TrackerAdd.aspx');
    expect(JSON.stringify(request)).not.toContain(operatorKey);
    expect(request.fields.sessionid).toBeUndefined();
  });

  test('by its SIM, if the phone tells it', async () => {
    const onFail = vi.fn();
    const { imei } = TRAILER;
    const sessionid = account.user.getSessionId()!;
    manager.addTrackerWithSim(imei).fail(onFail);
    manager.assignTrackerWithSim({ sessionid, imei }).fail(onFail);
    expect(onFail.mock.calls).toEqual(Array(2).fill([undefined, 'errorGettingPhoneNumber']));

    const readSim = vi.spyOn(TelephoneNumber, 'get');
    readSim.mockReturnValueOnce(resolved({ number: '', simSerial: '8949001' }));
    await manager.addTrackerWithSim(imei);
    expect(await readAdded()).toMatchObject({ name: imei, sim: '8949001' });
    readSim.mockReturnValueOnce(resolved({ number: '', simSerial: '8949002' }));
    await manager.assignTrackerWithSim({ sessionid, imei });
    expect(await readAdded()).toMatchObject({ sim: '8949002' });
  });

  test('or the reason is told', async () => {
    expect(await readFailure(manager.addTracker(car))).toEqual(['error', 100501, 'This tracker is in use.']);
  });
});
