import { expect, test } from 'vitest';
import type { RoutePointEntry } from './IRoutePoint';
import { Route } from './Route';
import { RoutePoint } from './RoutePoint';
import { RoutePointState } from './RoutePointState';
import { RouteStatistic } from './RouteStatistic';

const { MOVEMENT, STOP_BEGIN, STOP, PARKING } = RoutePointState;

const at = (time: number, state: number, speed: number | string = 0): RoutePointEntry => ({
  state,
  pt: { time: { gps_time: time }, gps: { lon: 10, lat: 53 + time / 1000, speed } },
});

const load = (...p: RoutePointEntry[]): Route => {
  const route = new Route('1');
  route.loadFromData({ imei: '1', mileage: '2', p });
  return route;
};

const seconds = (date?: Date) => date && date.getTime() / 1000;

const read = (figures: RouteStatistic) => ({
  span: [seconds(figures.getBeginDate()), seconds(figures.getEndDate())],
  movement: [seconds(figures.getMovementBeginDate()), seconds(figures.getMovementEndDate())],
  times: [figures.getTotalTime(), figures.getStopTotalTime(), figures.getMovementTotalTime()],
  speeds: [figures.getMaxSpeed(), figures.getAvgSpeed()],
});

test.each([
  {
    name: 'a stop on the way',
    points: [
      at(10, MOVEMENT, 10),
      at(20, MOVEMENT, 30),
      at(30, STOP_BEGIN),
      at(45, STOP),
      at(50, MOVEMENT, 20),
    ],
    figures: { span: [10, 50], movement: [10, 50], times: [40_000, 15_000, 25_000], speeds: [30, 12] },
  },
  {
    name: 'a parking at the end, where the speed is noise',
    points: [at(10, MOVEMENT, 30), at(20, STOP, 90), at(40, PARKING)],
    figures: { span: [10, 40], movement: [10, 20], times: [30_000, 20_000, 10_000], speeds: [30, 10] },
  },
  {
    name: 'a point that tells no speed',
    points: [at(10, MOVEMENT, 30), at(20, MOVEMENT, ''), at(30, MOVEMENT, 60)],
    figures: { span: [10, 30], movement: [10, 30], times: [20_000, 0, 20_000], speeds: [60, 30] },
  },
  {
    name: 'a vehicle that stands',
    points: [at(10, PARKING)],
    figures: { span: [10, 10], movement: [undefined, undefined], times: [0, 0, 0], speeds: [0, 0] },
  },
  {
    name: 'a route without points',
    points: [],
    figures: { span: [0, 0], movement: [undefined, undefined], times: [0, 0, 0], speeds: [0, 0] },
  },
])('$name', ({ points, figures }) => {
  const statistic = new RouteStatistic(load(...points));
  expect(read(statistic)).toEqual(figures);
  expect(statistic.getTotalDist()).toBe(2000);
});

test('time of which nothing is known is no drive, but part of the period', () => {
  const route = new Route('1');
  route.shrinkInterval(1_000_000, 8_200_000);
  route.loadFromData({ imei: '1', p: [at(900, STOP), at(1300, STOP), at(1395, MOVEMENT, 30)] });
  expect(read(new RouteStatistic(route))).toMatchObject({
    span: [1000, 8200],
    times: [7_200_000, 300_000, 95_000],
  });
});

test('the figures of a live route follow it until they are released', () => {
  const route = load(at(10, MOVEMENT, 10), at(20, MOVEMENT, 20));
  const live = new RouteStatistic(route, true);
  const add = (time: number, speed: number) => {
    const point = new RoutePoint();
    point.loadFromData(at(time, MOVEMENT, speed));
    route.addPoints([point]);
  };
  expect(live.getTotalDist()).toBeCloseTo(1112, -1);
  add(30, 60);
  expect(live.getTotalDist()).toBeCloseTo(2224, -1);
  expect(read(live)).toMatchObject({ movement: [10, 30], speeds: [60, 30] });
  live.release();
  add(40, 90);
  expect(live.getMaxSpeed()).toBe(60);
});
