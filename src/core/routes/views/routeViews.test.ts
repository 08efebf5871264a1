import { beforeEach, expect, test, vi } from 'vitest';
import { LeafletMap } from '#core/geo/maps/leaflet/LeafletMap';
import '#core/resources/defaultStrings';
import '#core/resources/imageTable';
import '#core/resources/localeTables';
import { Strings } from '#core/resources/Strings';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { System } from '#core/system/System';
import { GoogleDynamicRouteView } from './GoogleDynamicRouteView';
import { GoogleRouteView } from './GoogleRouteView';

const { MOVEMENT: M, STOP_BEGIN: SB, STOP: S, STOP_END: SE, PARKING_BEGIN: PB, PARKING: P } = RoutePointState;

/** The marks by their places in the strip of pictures. */
const MARKS: Record<string, string> = { 0: 'parking', 20: 'stop', 100: 'ring', 120: 'ring' };

let screen: HTMLElement;
let map: LeafletMap;
let route: Route;
/** The minutes of the places along which the line runs. */
let line: number[];

beforeEach(async () => {
  document.body.innerHTML = '<div style="height: 500px"></div>';
  screen = document.body.firstElementChild as HTMLElement;
  map = new LeafletMap(screen, { center: { lat: 50, lng: 10 }, zoom: 8, minZoom: 2, maxZoom: 20 });
  const createLine = map.createLine.bind(map);
  map.createLine = (options) => {
    const made = createLine(options);
    const setPath = made.setPath.bind(made);
    line = [];
    made.setPath = (places, from = 0) => {
      setPath(places, from);
      line = [...line.slice(0, from), ...places.map(({ lat }) => Math.round((lat - 50) * 1000))];
    };
    return made;
  };
  route = new Route();
  await Strings.setLocale('en_US');
});

/** A point a minute, each a little further north. */
const points = (states: number[], start = 1) =>
  states.map((state, index) =>
    Object.assign(new RoutePoint(), {
      state,
      gpsTime: 60 * (start + index),
      lat: 50 + (start + index) / 1000,
      lng: 10,
    }),
  );

const markers = () => [...screen.querySelectorAll<HTMLElement>('.halvern-Map-Marker')];

const readMarks = () =>
  markers().map((marker) => {
    const { backgroundPositionX } = (marker.firstElementChild as HTMLElement).style;
    return MARKS[Math.abs(Number.parseFloat(backgroundPositionX))];
  });

test.each([
  ['a stop on the way is one place', [M, SB, S, SE, M], [1, 2, 5], ['ring', 'stop', 'ring']],
  ['the line runs to the end of a last stop', [M, SB, S], [1, 2, 3], ['ring', 'stop', 'ring']],
  ['a single place has no end', [SB], [1], ['ring', 'stop']],
  ['a parking after a stop', [M, SB, PB, P, M], [1, 2, 3, 5], ['ring', 'stop', 'parking', 'ring']],
  ['nothing', [], [], []],
])('finished: %s', (_, states, path, marks) => {
  route.setPoints(points(states));
  const view = new GoogleRouteView(route, map);
  expect([line, readMarks()]).toEqual([path, marks]);
  expect(view.getBounds()?.northEast.lat).toBe(path.length ? 50 + path.at(-1)! / 1000 : undefined);
  view.remove();
  expect(markers()).toEqual([]);
});

test.each([
  ['a stop goes on', [M, SB], [S], 3, [1, 2], ['ring', 'stop']],
  ['a stop ends with a drive', [M, SB, S], [M], 4, [1, 2, 4], ['ring', 'stop']],
  ['points that are known come again', [M, M, SB], [M, M, SB, S], 1, [1, 2, 3], ['ring', 'stop']],
  ['what was taken for a stop was none', [M, M, SB, S], [M, M], 3, [1, 2, 3, 4], ['ring']],
  ['what was taken for a drive was none', [M, SB, S, M], [S], 4, [1, 2], ['ring', 'stop']],
  ['the first points', [], [M, PB, P], 1, [1, 2], ['ring', 'parking']],
])('live: %s', (_, states, added, start, path, marks) => {
  route.setPoints(points(states));
  const view = new GoogleDynamicRouteView(route, map);
  route.addPoints(points(added, start));
  expect([line, readMarks()]).toEqual([path, marks]);
  view.remove();
  route.addPoints(points([M], 20));
  expect(markers()).toEqual([]);
});

test('a view can be given another route, which is drawn with its next change', () => {
  route.setPoints(points([M, M]));
  const view = new GoogleDynamicRouteView(route, map);
  const other = new Route();
  other.setPoints(points([M, M], 5));
  view.setRoute(other);
  route.addPoints(points([M], 3));
  expect([line, view.getRoute()]).toEqual([[1, 2], other]);
  other.addPoints(points([M], 7));
  expect(line).toEqual([5, 6, 7]);
});

test('a tap on a mark tells how long the vehicle has stood there, and closes what another mark told', async () => {
  System.setServerTime(60_000 * 30);
  route.setPoints(points([M, PB, P, M, SB, S]));
  new GoogleDynamicRouteView(route, map);
  const [, parking, stop] = markers();
  const read = () =>
    [...screen.querySelectorAll('.leaflet-popup-content')].map(({ textContent }) => textContent);
  parking.click();
  expect(read()).toEqual([expect.stringMatching(/^Parking .* Duration: 1 m 0 s$/)]);
  stop.click();
  await expect.poll(read).toEqual([expect.stringMatching(/^Stop .* Duration: 25 m 0 s$/)]);
});

test('what a mark tells stays open while the stop goes on', () => {
  route.setPoints(points([M, SB]));
  new GoogleDynamicRouteView(route, map);
  markers()[1].click();
  // A bubble that closes fades away.
  vi.useFakeTimers();
  route.addPoints(points([S, S], 3));
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(screen.querySelectorAll('.leaflet-popup-content')).toHaveLength(1);
});
