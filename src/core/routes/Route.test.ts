import { expect, test } from 'vitest';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { RouteCrm } from './crm/RouteCrm';
import type { RoutePointEntry } from './IRoutePoint';
import { Route } from './Route';
import { RoutePoint } from './RoutePoint';
import { RoutePointState } from './RoutePointState';

const { MOVEMENT, STOP_BEGIN, STOP, STOP_END, PARKING } = RoutePointState;

const entry = (gps_time: number | string, state: number = MOVEMENT, more = {}): RoutePointEntry => ({
  state: String(state),
  pt: { time: { gps_time }, gps: { lon: '37.5', lat: '55.25', speed: '60.5', sat: '7', ...more } },
});

const load = (...points: [time: number, state?: number][]): Route => {
  const route = new Route('1');
  route.loadFromData({ imei: '1', p: points.map((point) => entry(...point)) });
  return route;
};

const times = (route: Route): number[] => route.getPoints().map(({ gpsTime }) => gpsTime);

test('a point reads the numbers at the beginning of its texts', () => {
  const point = new RoutePoint();
  point.loadFromData({ ...entry('1700000000.9', STOP, { numhalvernonass: '4' }), alarm: '' });
  expect(point).toMatchObject({ gpsTime: 1_700_000_000, lng: 37.5, lat: 55.25, speed: 60.5, alarmState: 0 });
  expect(point.getSats()).toBe(11);
  point.loadFromData(entry(1, STOP, { sat: undefined, lon: '9,9807' }));
  expect([point.getSats(), point.lng]).toEqual([Number.NaN, 9.9807]);
});

test('the points of a stop refer to its first', () => {
  const states = [STOP, STOP_BEGIN, STOP, STOP_END, MOVEMENT, STOP];
  const points = load(...states.map((state, index): [number, number] => [index + 1, state])).getPoints();
  const [, begin] = points;
  expect(points.map(({ startStatePoint }) => startStatePoint)).toEqual([
    undefined,
    undefined,
    begin,
    begin,
    undefined,
    undefined,
  ]);
});

test('points that come newest first are put in order, those of a trip too', () => {
  const route = load([30, STOP], [20, STOP_BEGIN], [10]);
  expect([times(route), route.getEndInterval() - route.getStartInterval()]).toEqual([[10, 20, 30], 20_000]);
  expect(route.getLastPoint()!.startStatePoint).toBe(route.getPoints()[1]);
  const trip = new RouteCrm();
  trip.loadFromDataCrm([20, 10].map((gps_time) => ({ gps_time, lat: 1, lon: 2 })));
  expect(times(trip)).toEqual([10, 20]);
});

test('a trip has no stops', () => {
  const point = new RoutePoint();
  const [begin] = load([1, STOP_BEGIN]).getPoints();
  point.loadCrmPointFromData({ gps_time: '5', lat: '1', lon: '2', altitude: '3', sat: '6' }, begin);
  expect(point).toMatchObject({ gpsTime: 5, lat: 1, lng: 2, alt: 3, state: MOVEMENT });
  expect(point.startStatePoint).toBeUndefined();
});

test.each([
  [[], [10, 20], [10, 20], { added: true, updated: false }],
  [[5, 15], [10, 20], [5, 10, 15, 20], { added: true, updated: true }],
  [[5, 15], [15], [5, 15], { added: false, updated: true }],
  [[10, 20], [30, 25], [10, 20, 25, 30], { added: true, updated: true }],
  [[10, 20, 30], [25, 5, 15], [5, 10, 15, 20, 25, 30], { added: false, updated: true }],
])('%j and %j make %j', (old, points, result, flags) => {
  const route = load(...old.map((time): [number] => [time]));
  const added = points.map((time) => load([time]).getPoints()[0]!);
  expect(route.addPoints(added)).toEqual(flags);
  expect(times(route)).toEqual(result);
  expect(route.getPoints()).toEqual(expect.arrayContaining(added));
  expect([route.getStartInterval(), route.getEndInterval()]).toEqual([
    result[0] * 1000,
    result.at(-1)! * 1000,
  ]);
});

test('a period cuts a route, and the stops at its ends with it', () => {
  const route = load([50], [100, PARKING], [200], [300, STOP], [400]);
  let calls = 0;
  WatchHelper.addWatch('setPoints', route, () => void calls++);
  route.shrinkInterval(150_000, 250_000);
  expect([times(route), calls]).toEqual([[150, 200, 250], 1]);
  expect([route.getStartInterval(), route.getEndInterval()]).toEqual([150_000, 250_000]);
  route.updateFromData({ imei: '1', p: [entry(240), entry(260)] });
  expect(times(route)).toEqual([150, 200, 240, 250]);
});

test.each([
  [500_000, 0, [100, 200]],
  [0, 50_000, []],
  [0, 100_000, [100]],
])('from %i to %i, a route from 100 s to 200 s has its points at %j', (start, end, result) => {
  const route = load([100], [200]);
  route.shrinkInterval(start, end);
  expect(times(route)).toEqual(result);
});

test('an update without points changes nothing; one with a single point goes on from the last', () => {
  const route = load([10, STOP_BEGIN]);
  expect(route.updateFromData({ imei: '1', mileage: '3' })).toBe(false);
  expect(route.getTotalDist()).toBe(0);
  expect(route.updateFromData({ imei: '1', mileage: '12.5', p: entry(20, STOP) })).toBe(true);
  expect(route.getTotalDist()).toBe(12_500);
  expect(route.getLastPoint()?.startStatePoint).toBe(route.getPoints()[0]);
  expect(route.getBeginStatePoint()).toBe(route.getPoints()[0]);
  route.loadFromData({ imei: '1' });
  expect([times(route), route.getTotalDist()]).toEqual([[], 12_500]);
});

test('points without a time or a place on earth are left out', () => {
  const route = new Route();
  const lost = [{ lat: '' }, { lon: 3.4028235e38 }].map((place) => entry(1, MOVEMENT, place));
  route.loadFromData({ imei: '1', p: [{ state: 0 }, ...lost, entry(2)] });
  expect(times(route)).toEqual([2]);
});
