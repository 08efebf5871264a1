import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { RateEvent } from './events/RateEvent';
import type { RateOwner } from './IRateManager';
import type { RateManager } from './RateManager';
import { RateStatuses } from './RateStatuses';
import * as ServiceIds from './ServiceIds';

const { TRACKER_MONITORING, TRACKER_HELP_ON_ROAD, PRIVACY_SETTINGS } = ServiceIds;

let account: Account;
let manager: RateManager;
let car: ITracker;
let van: ITracker;
let bike: ITracker;

beforeEach(async () => {
  account = await openAccount();
  manager = account.rateManager;
  await account.user.load();
  [car, van, bike] = account.trackerManager.getTrackers().toArray();
});

const isOn = (owner: RateOwner, serviceId: string) => Boolean(manager.getEnabledService(owner, serviceId));
const countLoads = async () => (await commands.readRequests(account.service, 'RatesServices.aspx')).length;

test('a feature is on when the tariff of its owner holds the service, and that is enabled', async () => {
  expect([isOn(car, TRACKER_HELP_ON_ROAD), isOn(van, TRACKER_HELP_ON_ROAD)]).toEqual([true, false]);
  expect([isOn(van, TRACKER_MONITORING), isOn(bike, TRACKER_MONITORING)]).toEqual([true, false]);
  expect([isOn(account.user, PRIVACY_SETTINGS), isOn(car, PRIVACY_SETTINGS)]).toEqual([true, false]);
  expect([isOn(null, TRACKER_MONITORING), isOn(undefined, TRACKER_MONITORING)]).toEqual([false, false]);

  for (const status of [2, 3, 1]) {
    await commands.changeWorld(account.service, {
      vehicles: { [car.getImei()]: { services: { Evacuation: status } } },
    });
    await account.user.load();
    expect(isOn(car, TRACKER_HELP_ON_ROAD)).toBe(status === 1);
  }
});

test('a new tariff counts from when it is enabled, and ends the old one', () => {
  const load = (status: number) => {
    const rate = { id: '30', status: String(status), service: { codename: TRACKER_MONITORING, status: 1 } };
    manager.loadFromData({ trackers: [{ imei: car.getImei(), rate }] }, true);
  };
  load(RateStatuses.STATUS_PROCESSING);
  expect([manager.getEnabledRate(car)?.getId(), manager.getProcessingRate(car)?.getId()]).toEqual([
    '12',
    '30',
  ]);
  load(RateStatuses.STATUS_ENABLED);
  expect(manager.getRates(car)?.map((rate) => [rate.getId(), rate.getStatus()])).toEqual([
    ['12', RateStatuses.STATUS_DISABLED],
    ['30', RateStatuses.STATUS_ENABLED],
  ]);
  expect(manager.getEnabledServices(car)?.map((service) => service.getId())).toEqual([TRACKER_MONITORING]);
  expect(manager.getRates(van)).toBeUndefined();
});

test('of a service that is listed twice the later entry counts', () => {
  const service = [0, 1].map((status) => ({ codename: TRACKER_MONITORING, status }));
  manager.loadFromData({ trackers: { imei: bike.getImei(), rate: { id: '30', status: 1, service } } }, true);
  expect([isOn(bike, TRACKER_MONITORING), manager.getEnabledServices(bike)?.length]).toEqual([true, 1]);
});

test('who had no tariff can get one', async () => {
  manager.loadFromData({ user: { rate: '' } }, true);
  expect(isOn(account.user, PRIVACY_SETTINGS)).toBe(false);
  await account.user.load();
  expect(isOn(account.user, PRIVACY_SETTINGS)).toBe(true);
});

test('costs and descriptions are loaded once, until something may have changed', async () => {
  const rate = manager.getEnabledRate(car)!;
  expect([rate.getCost(), rate.getDescriptor().getDescription()]).toEqual([undefined, undefined]);
  await manager.loadFull();
  await manager.loadFull();
  expect(await countLoads()).toBe(1);
  expect([rate.getCost(), rate.getCostCurrency()]).toEqual(['11.4', 'EUR']);
  expect(rate.getDescriptor().getDescription()).toBe('Everything, with help on the road');
  expect(rate.getSubscribeService()?.getCost()).toBe('4.9');

  await account.user.load();
  expect(rate.getSubscribeService()?.getCost()).toBe('4.9');
  await manager.loadFull();
  car.__setBlockedStatus(1);
  await vi.waitFor(async () => {
    await manager.loadFull();
    expect(await countLoads()).toBe(3);
  });
});

test.each([
  ['a change makes the answer on its way too old', false, 2, 2],
  ['a blocked tracker makes the answer old for the next time only', true, 1, 2],
])('%s', async (_, noRepeat, requests, afterwards) => {
  await manager.loadFull();
  manager.setInvalidate();
  const before = await countLoads();
  const loads = [manager.loadFull(), manager.loadFull()];
  manager.setInvalidate(noRepeat);
  await Promise.all(loads);
  expect((await countLoads()) - before).toBe(requests);
  await manager.loadFull();
  expect((await countLoads()) - before).toBe(afterwards);
});

test('what failed to load is asked for again', async () => {
  for (const page of ['RatesServicesDescription.aspx', 'RatesServices.aspx']) {
    await commands.breakNext(account.service, page, { status: 503 });
  }
  expect(await readFailure(manager.loadFull())).toEqual(['httpError', 503, 'Service Unavailable']);
  expect(await readFailure(manager.loadFull())).toEqual([]);
  await manager.loadFull();
  expect(manager.getEnabledRate(car)?.getCost()).toBe('11.4');
});

test('a tracker gets another tariff, and loses a service of it', async () => {
  const told: string[] = [];
  for (const event of [RateEvent.RATE_SWITCHED, RateEvent.SERVICE_TURNED]) {
    manager.on(event, () => told.push(event));
  }
  const rate = manager.getEnabledRate(car)!;
  await manager.switchEnabledRate(van, rate).done(() => told.push('switched'));
  await account.user.load();
  const help = manager.getEnabledService(van, TRACKER_HELP_ON_ROAD)!;
  await manager.setEnabledService(van, help, false).done(() => told.push('turned'));
  await account.user.load();
  expect(isOn(van, TRACKER_HELP_ON_ROAD)).toBe(false);
  expect(told).toEqual(['switched', RateEvent.RATE_SWITCHED, 'turned', RateEvent.SERVICE_TURNED]);

  const monitoring = manager.getEnabledService(van, TRACKER_MONITORING)!;
  const refused = await readFailure(manager.setEnabledService(van, monitoring, false));
  expect(refused).toEqual(['error', 100401, 'This service belongs to the tariff.']);
  expect(manager.switchEnabledRate(account.user, rate).state()).toBe('rejected');
  expect(told).toHaveLength(4);
});

test('a manager that was released hears of nothing more', async () => {
  const onUpdated = vi.fn();
  manager.on(RateEvent.RATES_UPDATED, onUpdated);
  const load = manager.loadFull();
  manager.release();
  expect(await readFailure(load)).toEqual([-1, 'cancelled']);
  await account.user.load();
  expect(onUpdated).not.toHaveBeenCalled();
});
