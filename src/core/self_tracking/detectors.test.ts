import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApplicationEvent } from '#core/application/IApplication';
import { rejected, resolved } from '#core/base/Deferred';
import { LogStorage } from '#core/devices/pod/LogStorage';
import type { IGeoLocationPoint } from '#core/geo/IGeoLocationPoint';
import { appDomain } from '#core/system/appDomain';
import { putApp } from '#core/user/putApp.fixture';
import { FileError, FileErrorCode } from '#platform/files';
import { DrivingStyle } from './driving/DrivingStyle';
import { SelfTracker } from './SelfTracker';
import type { HeadingReading } from './sensors/ISensor';
import type { AccEvent } from './v1/AccEvent';
import { AccEventCollector } from './v1/AccEventCollector';

const PERIOD = 40;
const GRAVITY = 9.81;

let tracker: SelfTracker;
/** What went into the logs. */
let lines: string[];

beforeEach(() => {
  vi.useFakeTimers({ now: 1_456_820_130_250 });
  localStorage.clear();
  lines = [];
  vi.spyOn(LogStorage.prototype, 'saveString').mockImplementation((text) => {
    lines.push(text);
    return resolved();
  });
  for (const name of ['getCurrentPosition', 'watchPosition', 'clearWatch'] as const)
    vi.spyOn(navigator.geolocation, name).mockReturnValue(0 as never);
  putApp({ getUIManager: () => ({ disablePin: vi.fn() }) as never });
  tracker = new SelfTracker();
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** So many readings of the accelerometer, one in each period. */
function feel(count: number, x: number): void {
  for (let index = 0; index < count; index++) {
    vi.advanceTimersByTime(PERIOD);
    tracker.getAccelerometerSensor().__set3DPoint({ x, y: 0, z: GRAVITY, timestamp: Date.now() });
  }
}

test('a hard push is recorded for three seconds, from just before it on', () => {
  const collector = new AccEventCollector();
  const events: AccEvent[] = [];
  collector.setParams({ selfTracker: tracker });
  collector.getEventProps().setCooldownMS(5000);
  collector.addAccEventCB((event) => events.push(event));
  collector.start();
  feel(30, 0);
  expect(events).toEqual([]);
  const start = Date.now();
  feel(4, 40);
  expect(events.map((event) => event.toShortString())).toEqual([
    expect.stringMatching(/^Axis: XPlus, Value: 0\.\d{1,2}$/),
  ]);
  feel(70, -50);
  expect([events[0].getIsFinished(), lines.length]).toEqual([false, 0]);
  feel(10, 0);
  expect(events).toHaveLength(1);
  const { timestamp, axisType, maxVal, avgVal, sensors } = JSON.parse(lines[0]);
  expect(lines[0]).toMatch(/\r\n$/);
  expect({ timestamp, axisType, maxVal }).toEqual({
    timestamp: Math.floor((start - 21 * PERIOD) / 1000),
    axisType: 'XPlus',
    maxVal: { x: -50, y: 0, z: GRAVITY },
  });
  // Four readings of the push, and three that follow the greatest one, which stands at their end.
  expect(avgVal.x).toBeCloseTo((3 * 40 - 4 * 50) / 7);
  expect(sensors[0]).toMatchObject({ acc: { z: GRAVITY }, imei: 'phone' });
  feel(120, 0);
  feel(4, 40);
  expect(events).toHaveLength(2);
  collector.finish();
  feel(80, 40);
  expect([events.length, lines.length]).toEqual([2, 2]);
});

/** So many accelerations along the car's axes, one in each period. */
function drive(count: number, x: number, y = 0): void {
  for (let index = 0; index < count; index++) {
    vi.advanceTimersByTime(PERIOD);
    tracker.getAOAccelerometerSensor().__set3DPoint({ x, y, z: 0 });
  }
}

test('a trip is judged second by second, by thresholds in g', () => {
  const drivingStyle = new DrivingStyle({ selfTracker: tracker });
  const collector = drivingStyle.getAccEventCollector();
  const getCauses = () =>
    collector
      .getHandledEvents()
      .toArray()
      .map((event) => event.getAxisTypes().join());
  tracker.setPos({ lat: '53.55110', lng: '9.99370' } as IGeoLocationPoint);
  tracker.getCompassSensor().__setHeading({ magneticHeading: 90 } as HeadingReading);
  drivingStyle.startTrip();
  // The first reading has none before it, and a window ends with the first one beyond it.
  drive(1 + 26, 1);
  expect(getCauses()).toEqual([]);
  drive(26, -3, 2.5);
  drive(1, 0);
  expect(getCauses()).toEqual(['', 'x,y']);
  expect(lines.map((line) => JSON.parse(line))).toEqual([
    expect.objectContaining({
      raw_event: 81,
      time: new Date(Date.now() - PERIOD).toISOString(),
      uid: 'phone',
      dbi_threshold_info: {
        average_accel: [expect.closeTo(-3000), expect.closeTo(2500), 0],
        max_accel: [-3000, 2500, 0],
        min_accel: [-3000, 2500, 0],
        cause: ['x', 'y'],
      },
      latitude: '53.55110',
      speed: null,
      course: { magneticHeading: 90 },
    }),
  ]);
  drivingStyle.stopTrip();
  drive(60, -3);
  expect(getCauses()).toHaveLength(2);
});

test('after an event the next ones wait for the cooldown', () => {
  const drivingStyle = new DrivingStyle({ selfTracker: tracker });
  drivingStyle.getAccEventCollector().getEventProps().setCooldownMS(500);
  drivingStyle.startTrip();
  // A window, then thirteen readings in half a second, of which the last one opens the next window.
  drive(1 + 26 + 13 + 26, 5);
  expect(lines).toHaveLength(1);
  drive(2, 5);
  expect(lines).toHaveLength(2);
  drivingStyle.stopTrip();
});

test('a driver who sets his phone back on the way is judged all the same', () => {
  const drivingStyle = new DrivingStyle({ selfTracker: tracker });
  drivingStyle.startTrip();
  drive(60, 5);
  const { length } = lines;
  vi.setSystemTime(Date.now() - 3_600_000);
  drive(60, 5);
  expect([length, lines.length]).toEqual([2, 4]);
  drivingStyle.stopTrip();
});

test('an event that finds no room on the phone is written as soon as there is some', () => {
  const drivingStyle = new DrivingStyle({ selfTracker: tracker });
  const save = vi.mocked(LogStorage.prototype.saveString);
  save.mockReturnValueOnce(rejected(new FileError(FileErrorCode.QUOTA_EXCEEDED)));
  drivingStyle.startTrip();
  drive(30, 5);
  drivingStyle.stopTrip();
  expect([save.mock.calls.length, lines]).toEqual([1, []]);
  vi.advanceTimersByTime(60_000);
  expect([save.mock.calls.length, lines]).toEqual([2, save.mock.calls[0]]);
});

test('who has the phone in his hands is not judged for what it feels', () => {
  const drivingStyle = new DrivingStyle({ selfTracker: tracker });
  const filter = drivingStyle.getUsingPhoneFilter();
  document.dispatchEvent(new Event('input'));
  vi.advanceTimersByTime(1000);
  drivingStyle.startTrip();
  expect([filter.getState(), filter.getTotalUsingPhoneTime()]).toEqual(['NONE', 0]);
  document.dispatchEvent(new Event('input'));
  vi.advanceTimersByTime(6000);
  // Nobody uses a phone that sleeps.
  vi.setSystemTime(Date.now() + 5 * 3_600_000);
  document.dispatchEvent(new Event('input'));
  drive(200, 5);
  expect([lines.length, filter.getTotalUsingPhoneTime()]).toEqual([0, 14_000]);
  drive(100, 5);
  expect(filter.getTotalUsingPhoneTime()).toBe(16_000);
  expect(lines.length).toBeGreaterThan(0);
});

test('a trip ends with its user, and the next one sees nothing of it', () => {
  const drivingStyle = new DrivingStyle({ selfTracker: tracker });
  const events = drivingStyle.getAccEventCollector().getHandledEvents();
  drivingStyle.startTrip();
  drive(60, 5);
  expect(events.getLength()).toBe(2);
  expect(tracker.getAOAccelerometerSensor().getWatch()).toBe(true);
  tracker.setPos({ lat: '53.50000', lng: '10.00000' } as IGeoLocationPoint);
  document.dispatchEvent(new Event('input'));
  vi.advanceTimersByTime(1000);
  appDomain.app.trigger(ApplicationEvent.APP_EXIT, []);
  expect([drivingStyle.getIsStarted(), tracker.getAOAccelerometerSensor().getWatch()]).toEqual([
    false,
    false,
  ]);
  expect([tracker.getPos(), drivingStyle.getUsingPhoneFilter().getTotalUsingPhoneTime()]).toEqual([null, 0]);
  expect(events.getLength()).toBe(0);
});
