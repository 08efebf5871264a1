import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { GeoFix, IGeoLocationPoint } from '#core/geo/IGeoLocationPoint';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { putApp } from '#core/user/putApp.fixture';
import { settings } from '#platform/settings';
import { SelfTracker } from './SelfTracker';

const uiManager = { disablePin: vi.fn(), alert: vi.fn() };
let tracker: SelfTracker;

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  localStorage.clear();
  putApp({ getUIManager: () => uiManager as never });
  tracker = new SelfTracker();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.clearAllMocks();
  settings.simulatedDrive = { server: '', corners: [] };
});

const feel = (x: number, y: number, z: number, timestamp = 5) =>
  tracker.getAccelerometerSensor().__set3DPoint({ x, y, z, timestamp });

const moveOn = (fix: GeoFix) =>
  tracker.setPos({ lat: '53.5', lng: '10.0', timestamp: Date.now(), ...fix } as IGeoLocationPoint);

/** The car brakes so often, while the phone feels this beside gravity. */
function brake(times: number, x: number, y: number): void {
  feel(0, 0, 9.81);
  for (let time = 0; time < times; time++) {
    feel(x, y, 9.81);
    moveOn({ speed: 60 });
    moveOn({ speed: 20 });
  }
}

test('the linear acceleration lets go of gravity, at the time of each reading', () => {
  const linear = tracker.getLinearAccelerometerSensor();
  feel(0, 0, 9.81, 77);
  expect(linear.get3DPoint()).toEqual({ x: 0, y: 0, z: expect.closeTo(7.848), timestamp: 77 });
  for (let count = 1; count < 20; count++) feel(0, 0, 9.81);
  expect(linear.get3DPoint()!.z).toBeCloseTo(0.1131, 4);
});

test('three hard brakings tell where the front of the car is', () => {
  const sensor = tracker.getAOAccelerometerSensor();
  sensor.setWatch(true);
  brake(2, 3, -4);
  feel(1.5, -2, 10.31);
  expect([sensor.getState(), sensor.get3DPoint()]).toEqual(['PREPARING', null]);

  brake(1, 3, -4);
  feel(1.5, -2, 10.31);
  expect(sensor.getState()).toBe('READY');
  expect(sensor.get3DPoint()).toEqual({
    x: expect.closeTo(-1.6),
    y: expect.closeTo(0.9),
    z: expect.closeTo(0),
  });
  expect(sensor.getAngles()).toEqual({
    x: expect.closeTo(0.6435),
    y: expect.closeTo(-0.9273),
    z: expect.closeTo(0),
  });

  const heard: unknown[] = [];
  for (const getter of ['getState', 'get3DPoint', 'getAngles'] as const)
    WatchHelper.addWatch(getter, sensor, () => heard.push(sensor[getter]()));
  sensor.setWatch(false);
  expect(heard).toEqual(['NONE', null, null]);
});

test.each([3, -3600])('a phone %i s beside the satellites learns where the front is, too', (late) => {
  const sensor = tracker.getAOAccelerometerSensor();
  sensor.setWatch(true);
  feel(0, 0, 9.81, Date.now());
  for (const speed of [60, 20, 60, 20, 60, 20]) {
    vi.advanceTimersByTime(1000);
    feel(5, 0, 9.81, Date.now());
    // A fix brings the time that the satellites tell.
    moveOn({ speed, timestamp: Date.now() + 1000 * late });
  }
  feel(5, 0, 9.81);
  expect(sensor.getState()).toBe('READY');
});

test.each<[string, GeoFix, GeoFix]>([
  ['slows down gently', { speed: 80 }, { speed: 45 }],
  ['drove slowly', { speed: 40 }, { speed: 15 }],
  ['speeds up', { speed: 20 }, { speed: 60 }],
  ['has lost its speed', { speed: 60 }, {}],
  ['braked long after the phone felt it', { speed: 60 }, { speed: 20, timestamp: 1001 }],
])('a car that %s teaches nothing', (_, before, after) => {
  const sensor = tracker.getAOAccelerometerSensor();
  sensor.setWatch(true);
  brake(2, 3, -4);
  moveOn(before);
  moveOn(after);
  feel(3, -4, 9.81);
  expect(sensor.getState()).toBe('PREPARING');
});

test('a dump keeps what was measured at its moment', () => {
  expect(tracker.getDump()).toMatchObject({ acc: { point: null }, compass: { heading: null }, pos: null });
  moveOn({ speed: 50 });
  feel(1, 2, 3);
  const dump = tracker.getDump();
  moveOn({ speed: 60 });
  feel(4, 5, 6);
  expect(dump).toMatchObject({ acc: { point: { x: 1, y: 2, z: 3 } }, pos: { speed: 50, lat: '53.5' } });
});

test('a sensor stays on until nobody needs it', () => {
  const compass = tracker.getCompassSensor();
  tracker.startSensors([compass]);
  tracker.startSensors([compass]);
  tracker.stopSensors([compass]);
  expect(compass.getWatch()).toBe(true);
  tracker.stopSensors([compass]);
  expect(compass.getWatch()).toBe(false);
});

test('a refused position is told once, and asked for anew by whoever comes next', () => {
  const refusal = { code: 1 } as GeolocationPositionError;
  const ask = vi.spyOn(navigator.geolocation, 'watchPosition').mockReturnValue(7);
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation(
    (_, fail) => void setTimeout(() => fail!(refusal)),
  );
  const clear = vi.spyOn(navigator.geolocation, 'clearWatch').mockReturnValue();
  tracker.startWatchPos();
  expect(uiManager.disablePin).toHaveBeenCalledWith(15_000);
  vi.runAllTimers();
  expect(uiManager.alert).toHaveBeenCalledOnce();
  expect(clear).toHaveBeenCalledOnce();
  tracker.startWatchPos();
  expect(ask).toHaveBeenCalledTimes(2);
  tracker.stopWatchPos();
  expect(clear).toHaveBeenCalledOnce();
  tracker.stopWatchPos();
  expect(clear).toHaveBeenCalledTimes(2);
});

test('a period is kept on the phone, and one that is none changes nothing', () => {
  const sensor = tracker.getAccelerometerSensor();
  sensor.setFrequency(Number.NaN);
  expect(sensor.getFrequency()).toBe(40);
  sensor.setFrequency(80);
  expect(new SelfTracker().getAccelerometerSensor().getFrequency()).toBe(80);
  localStorage.setItem('AccelerometerSensorfrequency', 'soon');
  expect(new SelfTracker().getAccelerometerSensor().getFrequency()).toBe(40);
});

test('a simulated drive round the block shows the phone where the front is', () => {
  settings.mainServer = 'https://stand-in/accounts/';
  settings.simulatedDrive = {
    server: 'https://stand-in',
    corners: [
      { lat: 53.55, lng: 9.98 },
      { lat: 53.553, lng: 9.98 },
      { lat: 53.553, lng: 9.984 },
      { lat: 53.55, lng: 9.984 },
    ],
  };
  tracker.startWatchPos();
  tracker.startSensors(tracker.getSensors());
  vi.advanceTimersByTime(37_500);
  const { aoAcc, pos } = tracker.getDump();
  expect(tracker.getAOAccelerometerSensor().getState()).toBe('READY');
  expect(aoAcc.point!.x).toBeLessThan(-5);
  expect(pos).toMatchObject({ lat: '53.55300', accuracy: 5 });
  tracker.stopWatchPos();
  tracker.stopSensors(tracker.getSensors());
  expect(vi.getTimerCount()).toBe(0);
});
