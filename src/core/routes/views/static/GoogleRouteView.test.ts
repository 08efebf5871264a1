import { expect, test } from 'vitest';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { GoogleRouteView } from './GoogleRouteView';

/** Along a meridian. */
const writeRoute = (latitudes: number[]) => {
  const route = new Route();
  route.setPoints(latitudes.map((lat) => Object.assign(new RoutePoint(), { lat, lng: 10 })));
  return new GoogleRouteView(route).getUrl();
};

const START = 'markers=color:0xff3b30|label:A|50,10';

test('a route is a line over a wider one, with a mark at each end', () => {
  expect([writeRoute([]), writeRoute([50])]).toEqual(['', START]);
  const places = '|50,10|50.5,10|51,10';
  expect(writeRoute([50, 50.5, 51]).split('&')).toEqual([
    `path=color:0xffffffff|weight:10${places}`,
    `path=color:0xff3b30ff|weight:8${places}`,
    START,
    'markers=color:0xff3b30|label:B|51,10',
  ]);
});

test('a long route loses the points that are nearest to the next one, but not its ends', () => {
  // A degree from each to the next, but for a short step at either end and half a one in the middle.
  const latitudes = Array.from({ length: 40 }, (_, index) => 50 + index);
  latitudes[1] = 50.001;
  latitudes[38] = 88.999;
  latitudes[20] = 70.5;
  const kept = writeRoute(latitudes).split('&')[0]!.split('|').slice(2).map(Number.parseFloat);
  expect(latitudes.filter((latitude) => !kept.includes(latitude))).toEqual([70.5, 88.999]);
});
