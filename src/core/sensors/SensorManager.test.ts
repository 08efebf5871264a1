import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import { SensorManager } from './SensorManager';

let account: Account;
let manager: SensorManager;
let car: string;
let van: string;

beforeEach(async () => {
  account = await openAccount();
  manager = new SensorManager();
});
afterEach(() => {
  vi.useRealTimers();
  manager.release();
});

/** Brings the account, and with it the trackers, whose sensors the manager then loads. */
async function begin(): Promise<void> {
  manager.setParams(account);
  await account.user.load();
  [car, van] = account.trackerManager
    .getTrackers()
    .toArray()
    .map((tracker) => tracker.getImei());
}

/** The user has another vehicle in place of all but the van. */
async function exchangeVehicles(): Promise<string> {
  const { vehicles } = await commands.readWorld(account.service);
  const imei = '350000000999999';
  await commands.changeWorld(account.service, {
    vehicles: { [imei]: { ...vehicles[van], imei } },
    accounts: { 'anna.berg': { vehicles: [van, imei] } },
  });
  await account.user.load();
  return imei;
}

const show = (imei: string, name: string) =>
  manager.getLastTrackerSensorValue(imei, name)?.legend?.eval()?.getValue();

const countRequests = async (method: string) => (await commands.readRequests(account.service, method)).length;

test('a sensor shows its last value in words, with its time', async () => {
  await begin();
  await manager.loadSensorValues(van);
  expect(show(van, 'Ignition')).toBe('Off');
  expect(show(van, 'Odometer')).toMatch(/^\d{5} km$/);
  const value = manager.getLastTrackerSensorValue(van, 'Ignition')!;
  expect(value.deviceTime).toBeLessThan(Date.now() - 60 * 60 * 1000);
  expect(value.desc?.getGroupName()).toBe('AA_Dashboard');

  const { legend } = value;
  await commands.changeWorld(account.service, { vehicles: { [van]: { sirenOn: true } } });
  await manager.loadSensorValues(van);
  expect(show(van, 'Siren')).toBe('On');
  expect(manager.getLastTrackerSensorValue(van, 'Ignition')!.legend).toBe(legend);
  expect(await countRequests('get_sensors_list')).toBe(1);
});

test('a pending load is shared by whoever it serves; others follow it', async () => {
  await begin();
  const first = manager.loadSensorValues([van]);
  expect(manager.loadSensorValues(van)).toBe(first);
  await manager.loadSensorValues(car);
  expect([show(car, 'Siren'), show(van, 'Siren')]).toEqual(['Off', 'Off']);
  expect(await countRequests('get_sensors_data')).toBe(2);
});

test('a new tracker brings its sensors along, one that is gone takes them away', async () => {
  await begin();
  await manager.loadSensorValues([car, van]);
  const imei = await exchangeVehicles();
  expect(manager.getLastTrackerSensorValues(car)).toBeUndefined();
  await manager.loadSensorValues(imei);
  expect(show(imei, 'Ignition')).toBe('Off');
  expect(show(van, 'Ignition')).toBe('Off');
});

test('what the owner sets is read anew', async () => {
  await begin();
  await manager.loadSensorValues(van);
  const odometer = manager.getLastTrackerSensorValue(van, 'Odometer')!.rawData!;
  await manager.updateSensor({ ...odometer, data: { ...odometer.data!, summand: 100_000 } }, van);
  await manager.updateSensorValue({ data: { name: 'AutomaticLockEngine' }, raw_value: true }, van);
  // Its answer is none for those who ask afterwards.
  manager.loadSensorValues(van);
  manager.clearAll();
  expect([manager.getLastTrackerSensorValues(van), manager.checkLoaded().state()]).toEqual([
    undefined,
    'pending',
  ]);
  await manager.loadSensorValues(van);
  expect(Number.parseInt(String(show(van, 'Odometer')), 10)).toBeGreaterThan(100_000);
  expect(show(van, 'AutomaticLockEngine')).toBe('On');
});

test('a refusal reaches whoever asked, and the sensors are asked for again after a while', async () => {
  await commands.breakEvery(account.service, 'get_sensors_list', { status: 500 });
  await begin();
  expect(await readFailure(manager.loadSensorValues(van))).toEqual([
    'httpError',
    500,
    'Internal Server Error',
  ]);
  await commands.repair(account.service);
  manager.update(SensorManager.GET_SENSORS_DESC_RETRY_INTERVAL - 1);
  expect(manager.checkLoaded().state()).toBe('pending');
  manager.update(1);
  await manager.checkLoaded();
  expect(manager.getTrackerSensorDescs().getLength()).toBe(3);
});

test('a request that fails when a later one has brought the sensors stops nothing', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await commands.breakNext(account.service, 'get_sensors_list', 'hang');
  await begin();
  const first = manager.loadSensorsDesc();
  await exchangeVehicles();
  await manager.checkLoaded();
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
  await readFailure(first);
  const values = manager.getTrackerSensorValues();
  values.onCBChange(() => undefined);
  await expect.poll(() => values.getLength()).toBe(2);
});

test('values that are watched stay fresh', async () => {
  await begin();
  const values = manager.getTrackerSensorValues();
  const listen = () => undefined;
  values.onCBChange(listen);
  await expect.poll(() => values.getLength()).toBe(3);
  manager.update(SensorManager.TRACKER_SENSOR_VALUES_UPDATE_INTERVAL);
  await expect.poll(() => countRequests('get_sensors_data')).toBe(2);
  values.offCBChange(listen);
  await manager.loadSensorValues(van);
  const before = await countRequests('get_sensors_data');
  manager.update(SensorManager.TRACKER_SENSOR_VALUES_UPDATE_INTERVAL);
  expect(await countRequests('get_sensors_data')).toBe(before);
});
