import { afterEach, expect, test } from 'vitest';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { RoutePoint } from '#core/routes/RoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { System } from '#core/system/System';
import type { IUser } from '#core/user/IUser';
import { Tracker } from './Tracker';
import { TrackerDataStatus } from './TrackerDataStatus';
import { TrackerMovementStatus } from './TrackerMovementStatus';
import { TrackerStatus } from './TrackerStatus';

const NOW = 1_700_000_000;
const MINUTE = 60_000;

const makeTracker = () => new Tracker({} as IUser);

const makePoint = (members: Partial<RoutePoint> = {}) =>
  Object.assign(new RoutePoint(), { gpsTime: NOW, satsGps: 9, lat: 55, lng: 37, ...members });

const read = (tracker: Tracker) => [
  tracker.getStatus(),
  tracker.getDataStatus(),
  tracker.getMovementStatus(),
];

afterEach(() => System.setServerTime(0));

test('the account names a tracker; one without a name is called by its IMEI', () => {
  const tracker = makeTracker();
  tracker.loadFromData({ imei: '35', name: ' ', isactivated: 'true', policyaccepted: 'True' });
  expect([tracker.getName(), tracker.getIsActivated(), tracker.getPolicyAccepted()]).toEqual([
    '35',
    false,
    true,
  ]);
});

test.each<[age: number, satellites: number, keyof typeof TrackerStatus, keyof typeof TrackerDataStatus]>([
  [0, 2, 'POOR_SIGNAL', 'SIGNAL_POOR'],
  [0, Number.NaN, 'POOR_SIGNAL', 'SIGNAL_POOR'],
  [0, 3, 'OK', 'SIGNAL_BAD'],
  [0, 4, 'OK', 'SIGNAL_NORMAL'],
  [0, 5, 'OK', 'SIGNAL_GOOD'],
  [0, 6, 'OK', 'SIGNAL_GOOD'],
  [0, 7, 'OK', 'SIGNAL_EXCELLENT'],
  [10 * MINUTE, 7, 'OK', 'SIGNAL_EXCELLENT'],
  [10 * MINUTE + 1, 7, 'SLEEP', 'SLEEP'],
  [36 * 60 * MINUTE, 7, 'SLEEP', 'SLEEP'],
  [36 * 60 * MINUTE + 1, 7, 'NO_DATA_LONG_TIME', 'NO_DATA_LONG_TIME'],
])('%i ms after a point of %s satellites it is %s, its data %s', (age, satsGps, status, dataStatus) => {
  System.setServerTime(NOW * 1000 + age);
  const tracker = makeTracker();
  tracker.setMonitoringEnabled(true);
  tracker.setRoutePoint(makePoint({ satsGps, state: RoutePointState.PARKING_END }));
  expect(read(tracker)).toEqual([
    TrackerStatus[status],
    TrackerDataStatus[dataStatus],
    TrackerMovementStatus.PARKING,
  ]);
});

test('who may not or does not watch a tracker sees no data', () => {
  const inAll = (name: 'NO_DATA' | 'MONITORING_BLOCKED' | 'MONITORING_DISABLED') => [
    TrackerStatus[name],
    TrackerDataStatus[name],
    TrackerMovementStatus[name],
  ];
  const tracker = makeTracker();
  tracker.setRoutePoint(makePoint({ state: RoutePointState.STOP }));
  expect(read(tracker)).toEqual(inAll('MONITORING_DISABLED'));
  tracker.setMonitoringEnabled(true);
  expect(read(tracker)).toEqual([
    TrackerStatus.OK,
    TrackerDataStatus.SIGNAL_EXCELLENT,
    TrackerMovementStatus.STOP,
  ]);
  tracker.setMonitoringBlocked(true);
  expect(read(tracker)).toEqual(inAll('MONITORING_BLOCKED'));
  tracker.setMonitoringBlocked(false);
  for (const point of [undefined, makePoint({ gpsTime: Number.NaN })]) {
    tracker.setRoutePoint(point);
    expect(read(tracker)).toEqual(inAll('NO_DATA'));
  }
});

test('a tracker is watched until the last screen has left it, and followed no longer', () => {
  const tracker = makeTracker();
  tracker.setMonitoringEnabled(false);
  tracker.setRoutePoint(makePoint());
  tracker.setMonitoringEnabled(true);
  tracker.setMonitoringEnabled(true);
  tracker.setWatch(true);
  tracker.setMonitoringEnabled(false);
  expect([tracker.getWatch(), tracker.getRoutePoint()?.lat]).toEqual([true, 55]);
  tracker.setMonitoringEnabled(false);
  tracker.setWatch(true);
  expect([tracker.getWatch(), tracker.getRoutePoint()]).toEqual([false, undefined]);
});

test('a point moves the tracker; without one it stays where it was', () => {
  const tracker = makeTracker();
  expect(tracker.getPos()).toBeNull();
  tracker.setRoutePoint(makePoint());
  tracker.setRoutePoint(undefined);
  expect(tracker.getPos()).toEqual({ lng: 37, lat: 55 });
});

test('watchers hear of a status when it changes', () => {
  const tracker = makeTracker();
  let calls = 0;
  WatchHelper.addWatch('getStatus', tracker, () => void calls++);
  tracker.setMonitoringEnabled(true);
  tracker.setRoutePoint(makePoint());
  tracker.setRoutePoint(makePoint());
  expect(calls).toBe(1);
});
