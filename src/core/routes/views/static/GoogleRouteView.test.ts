import { expect, test } from 'vitest';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { GoogleRouteView } from './GoogleRouteView';

/** The part of the address for a route to the north through these latitudes. */
const draw = (latitudes: number[]) => {
  const route = new Route();
  route.setPoints(
    latitudes.map((lat, gpsTime) => Object.assign(new RoutePoint(), { lat, lng: 10.5, gpsTime })),
  );
  return new GoogleRouteView(route).getUrl();
};

const START = 'markers=color:0xff3b30|label:A|53,10.5';

test.each<[latitudes: number[], expected: string[]]>([
  [[], ['']],
  [[53], [START]],
  [
    [53, 53.25, 54],
    [
      'path=color:0xffffffff|weight:10|53,10.5|53.25,10.5|54,10.5',
      'path=color:0xff3b30ff|weight:8|53,10.5|53.25,10.5|54,10.5',
      START,
      'markers=color:0xff3b30|label:B|54,10.5',
    ],
  ],
])('a route through %j is drawn as a line with its ends', (latitudes, expected) => {
  expect(draw(latitudes).split('&')).toEqual(expected);
});

test('of a long route the inner points go that are nearest to their next ones', () => {
  // The ends of 40 places lie still closer to their neighbours than the two that are too many.
  const latitudes = Array.from({ length: 40 }, (_, index) => index);
  latitudes[0] = 0.9;
  latitudes[11] = 10.4;
  latitudes[31] = 30.5;
  latitudes[39] = 38.1;
  const drawn = draw(latitudes).split('&')[0].split('|').slice(2).map(Number.parseFloat);
  expect(latitudes.filter((latitude) => !drawn.includes(latitude))).toEqual([10, 38]);
});
