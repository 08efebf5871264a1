import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { System } from '#core/system/System';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { TrackerMovementStatus } from '#core/trackers/TrackerMovementStatus';
import { answered, isAwaiting } from '#platform/answers.fixture';
import { CurrentRouteManager } from './CurrentRouteManager';
import { RoutePointState } from './RoutePointState';

const { MOVEMENT, PARKING_BEGIN, PARKING, PARKING_END } = RoutePointState;
const PAGE = 'gr_get_route_syn';
const START = Math.floor(Date.now() / 1000);

let account: Account;
let manager: CurrentRouteManager;
let car: ITracker;
let van: ITracker;
let motorbike: ITracker;
/** How many requests have been looked at. */
let seen: number;

beforeEach(async () => {
  account = await openAccount();
  vi.useFakeTimers();
  // The frame timer starts anew, on the clock of this test.
  System.setBackgroundMode(false);
  manager = new CurrentRouteManager();
  manager.setParams({ user: account.user, trackerManager: account.trackerManager });
  account.trackerManager.setParams({ currentRouteManager: manager });
  await account.user.load();
  [car, van, motorbike] = account.trackerManager.getTrackers().toArray();
  await manager.checkLoaded();
  await settle();
  seen = 0;
});
afterEach(() => {
  manager.release();
  vi.useRealTimers();
});

/** Whatever is due is asked for, and answered. */
const settle = async () => {
  do {
    await answered();
    await vi.advanceTimersByTimeAsync(100);
  } while (isAwaiting());
};

const readRequests = () => commands.readRequests(account.service, PAGE);

/** Waits until this was asked since the last time, such as "begin car", and nothing else. */
const expectAsked = async (...expected: string[]) => {
  await settle();
  const requests = await readRequests();
  const names = new Map([car, van].map((tracker, index) => [tracker.getImei(), ['car', 'van'][index]]));
  const asked = requests.slice(seen).map(({ fields, xml }) => {
    const { imei } = xml.tracker as { imei: string | string[] };
    return [fields.n.replace('route_', ''), ...[imei].flat().map((one) => names.get(one))].join(' ');
  });
  seen = requests.length;
  expect(asked).toEqual(expected);
};

/** Lets the time pass after which the routes are asked for again. */
const pass = () => manager.update(20_000);

/** The next request is told that the car was in a state so many seconds ago. */
const answerNext = (state: number, ages: number[], more?: object) => {
  const gps = { lon: 10, lat: 53.5, speed: 0, sat: 9 };
  const p = ages.map((age) => ({ state, pt: { time: { gps_time: START - age }, gps } }));
  const body = JSON.stringify({ tracker: { imei: car.getImei(), p }, ...more });
  return commands.breakNext(account.service, PAGE, { body });
};

const watchCar = async () => {
  for (const _ of ['begin', 'update']) await answerNext(MOVEMENT, [0], { reqtime: START });
  car.setMonitoringEnabled(true);
  await expectAsked('begin car', 'update car');
};

test('a tracker has its place as soon as somebody watches it; a blocked one is not asked for', async () => {
  motorbike.setMonitoringEnabled(true);
  await expectAsked();
  van.setMonitoringEnabled(true);
  // The first update reaches back to 1970, which is too far for one that stands.
  await expectAsked('begin van', 'update van', 'begin van');
  expect(van.getMovementStatus()).toBe(TrackerMovementStatus.PARKING);
  expect(van.getRoutePoint()!.startStatePoint!.gpsTime).toBeLessThan(START - 3600);
  van.setMonitoringEnabled(false);
  pass();
  await expectAsked();
  manager.release();
  van.setMonitoringEnabled(true);
  await expectAsked();
});

test('the first update goes on where a vehicle was found that had been watched before', async () => {
  manager.release();
  car.setMonitoringEnabled(true);
  await answerNext(MOVEMENT, [0], { reqtime: START });
  manager = new CurrentRouteManager();
  manager.setParams({ user: account.user, trackerManager: account.trackerManager });
  await expectAsked('begin car', 'update car');
  expect(Number((await readRequests()).at(-1)!.fields.start_time)).toBe(START);
});

test('each update goes on where the last answer ended, also after a failure', async () => {
  await watchCar();
  await commands.breakNext(account.service, PAGE, { status: 500 });
  pass();
  await expectAsked('update car');
  pass();
  await expectAsked('update car');
  const requests = await readRequests();
  expect(requests.slice(1).map(({ fields }) => Number(fields.start_time))).toEqual([0, START, START]);
});

test('a vehicle begins anew only when others were updated while nobody watched it', async () => {
  await watchCar();
  car.setWatch(true);
  await expectAsked('begin_watch car');
  car.setMonitoringEnabled(false);
  await settle();
  car.setMonitoringEnabled(true);
  car.setWatch(true);
  await expectAsked('update car');

  car.setMonitoringEnabled(false);
  van.setMonitoringEnabled(true);
  await expectAsked('begin van', 'update van');
  van.setMonitoringEnabled(false);
  car.setMonitoringEnabled(true);
  await expectAsked('begin car', 'update car');
  car.setWatch(true);
  await expectAsked('begin_watch car');
});

test('what others drive while one line is asked for is asked for, too', async () => {
  for (const _ of ['begin', 'update']) await answerNext(MOVEMENT, [0], { reqtime: START });
  car.setMonitoringEnabled(true);
  van.setMonitoringEnabled(true);
  await expectAsked('begin car van', 'update car van');
  await answerNext(MOVEMENT, [0, -15], { reqtime: START + 15 });
  car.setWatch(true);
  await expectAsked('begin_watch car');
  pass();
  await expectAsked('update car van');
  expect((await readRequests()).at(-1)!.fields.start_time).toBe(String(START));
});

test('a vehicle moves again when its tariff allows it again', async () => {
  const setObservation = async (Observation: number) => {
    const vehicles = { [car.getImei()]: { services: { Observation } } };
    await commands.changeWorld(account.service, { vehicles });
    await account.user.load();
  };
  await setObservation(2);
  car.setMonitoringEnabled(true);
  await expectAsked();
  expect(car.getMovementStatus()).toBe(TrackerMovementStatus.MONITORING_BLOCKED);
  await setObservation(1);
  await settle();
  expect(car.isHasPos()).toBe(true);
});

test('of a way that nobody follows only the latest place is kept, and where the vehicle stopped', async () => {
  await watchCar();
  const readTimes = () =>
    manager
      .getRoutes()
      .getItem(car.getImei())!
      .getPoints()
      .map(({ gpsTime }) => gpsTime - START);
  await answerNext(MOVEMENT, [-5, -10]);
  pass();
  await expectAsked('update car');
  expect(readTimes()).toEqual([10]);
  await answerNext(PARKING_BEGIN, [-15]);
  pass();
  await expectAsked('update car');
  await answerNext(PARKING, [-20, -25]);
  pass();
  await expectAsked('update car');
  expect(readTimes()).toEqual([15, 25]);

  await answerNext(MOVEMENT, [0, -5, -10]);
  car.setWatch(true);
  await expectAsked('begin_watch car');
  await answerNext(MOVEMENT, [-30, -35]);
  pass();
  await expectAsked('update car');
  expect(readTimes()).toEqual([0, 5, 10, 15, 25, 30, 35]);
});

test('a followed line has its whole way, also when the latest place comes after it', async () => {
  await commands.breakNext(account.service, PAGE, { status: 500 });
  await answerNext(MOVEMENT, [0]);
  car.setMonitoringEnabled(true);
  await expectAsked('begin car', 'update car');
  for (const ages of [[60, 30, 0], [0], [], [60, 30, 0]]) await answerNext(MOVEMENT, ages);
  car.setWatch(true);
  await expectAsked('begin_watch car');
  pass();
  await expectAsked('begin car', 'update car', 'begin_watch car');
  expect(manager.getRoutes().getItem(car.getImei())!.getPoints()).toHaveLength(3);
});

test.each([
  ['a followed one loads its way again', MOVEMENT, true, ['begin_watch car']],
  ['a parked one asks since when', PARKING, false, ['begin car']],
  ['one that sets off goes on', PARKING_END, false, []],
])('after an update that reached too far back, %s', async (_, state, isFollowed, expected) => {
  await watchCar();
  car.setWatch(isFollowed);
  await expectAsked(...(isFollowed ? ['begin_watch car'] : []));
  await answerNext(state, [-60], { errorcode: 700_000, reqtime: 4_000_000_000 });
  pass();
  await expectAsked('update car', ...expected);
  pass();
  await expectAsked('update car');
  const [last] = (await readRequests()).slice(-1);
  expect(last.fields.start_time).toBe('4000000000');
});
