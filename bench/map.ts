import { Canvas, Map as Leaflet, Polyline } from 'leaflet';
import { LeafletMap } from '#core/geo/maps/leaflet/LeafletMap';
import '#core/resources/imageTable';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { GoogleDynamicRouteView } from '#core/routes/views/GoogleDynamicRouteView';
import { GoogleRouteView } from '#core/routes/views/GoogleRouteView';
import { anyCorner, between, findWay } from '../service/world/town';
import { afterFrame } from './tools/afterFrame';
import { type Figure, median } from './tools/Figure';
import { SLOWDOWN } from './tools/SLOWDOWN';

const POINTS = 10_000;

/** What a route may add to any frame on a phone that is so many times slower than this machine. */
const ADDED = 50;

const RUNS = 25;

/** Degrees that the map moves in a frame: more than what is drawn beside it. */
const STEP = 0.03;

const VIEW = { center: { lat: 53.55, lng: 9.96 }, zoom: 13, minZoom: 2, maxZoom: 20 };

/** What is done with a route, and how to go back. */
interface Work {
  draw(): void;
  addPoint(point: RoutePoint): void;
  remove(): void;
  pan(lng: number): void;
  zoom(zoom: number): void;
}

/** A fix every few metres of many drives through the town. */
function createPoints(count: number): RoutePoint[] {
  const points: RoutePoint[] = [];
  for (let drive = 0; points.length < count; drive++)
    for (const { from, to } of findWay(anyCorner(drive), anyCorner(drive + 1)))
      for (const part of [0, 0.25, 0.5, 0.75]) {
        const place = between(from, to, part);
        points.push(Object.assign(new RoutePoint(), place, { gpsTime: 1 + points.length }));
      }
  return points.slice(0, count);
}

function createScreen(): HTMLElement {
  const screen = document.createElement('div');
  screen.style.height = '844px';
  document.body.replaceChildren(screen);
  return screen;
}

function ourWork(points: RoutePoint[]): Work {
  const map = new LeafletMap(createScreen(), VIEW);
  const route = new Route();
  route.setPoints(points);
  let view: GoogleRouteView | GoogleDynamicRouteView | undefined;
  return {
    draw: () => {
      view = new GoogleRouteView(route, map);
    },
    addPoint: (point) => {
      if (!(view instanceof GoogleDynamicRouteView)) {
        view?.remove();
        view = new GoogleDynamicRouteView(route, map);
      }
      route.addPoints([point]);
    },
    remove: () => view?.remove(),
    pan: (lng) => map.setCenter({ lat: VIEW.center.lat, lng }),
    zoom: (zoom) => map.setZoom(zoom),
  };
}

/** The same line twice, as the library itself draws it. */
function bareWork(points: RoutePoint[]): Work {
  const map = new Leaflet(createScreen(), { ...VIEW, renderer: new Canvas(), zoomControl: false });
  let lines: Polyline[] = [];
  return {
    draw: () => {
      lines = [9, 6].map((weight) => new Polyline(points, { weight }).addTo(map));
    },
    addPoint: (point) => {
      for (const line of lines) line.addLatLng(point);
    },
    remove: () => {
      for (const line of lines) line.remove();
    },
    pan: (lng) => void map.setView([VIEW.center.lat, lng], map.getZoom(), { animate: false }),
    zoom: (zoom) => void map.setZoom(zoom, { animate: false }),
  };
}

/** Milliseconds of work for a change in the longer of two frames: its own, and the next one for what was put off. */
function measureFrames(change: () => void): Promise<number> {
  return new Promise((resolve) => {
    requestAnimationFrame(() => {
      let next = 0;
      requestAnimationFrame(() => {
        next = performance.now();
      });
      const start = performance.now();
      change();
      afterFrame(() => {
        const first = performance.now() - start;
        requestAnimationFrame(() => afterFrame(() => resolve(Math.max(first, performance.now() - next))));
      });
    });
  });
}

/** The middle time of many changes; each is told how many there were. */
async function measureChanges(change: (run: number) => void, undo = () => {}): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    times.push(await measureFrames(() => change(run)));
    undo();
  }
  return median(times);
}

/** What a route adds to the frames in which something happens to it or to the map. */
async function measureWork(createWork: (points: RoutePoint[]) => Work): Promise<Record<string, number>> {
  const points = createPoints(POINTS + RUNS);
  const work = createWork(points.slice(0, POINTS));
  const pan = (run: number) => work.pan(VIEW.center.lng + (run % 2) * STEP);
  const zoom = (run: number) => work.zoom(VIEW.zoom + (run % 2));
  const idle = await measureChanges(() => {});
  const [emptyPan, emptyZoom] = [await measureChanges(pan), await measureChanges(zoom)];
  const drawn = await measureChanges(work.draw, work.remove);
  work.draw();
  const [panned, zoomed] = [await measureChanges(pan), await measureChanges(zoom)];
  const grown = await measureChanges((run) => work.addPoint(points[POINTS + run]));
  return {
    drawn: drawn - idle,
    panned: panned - emptyPan,
    zoomed: zoomed - emptyZoom,
    'one point longer': grown - idle,
  };
}

export async function measure(): Promise<Figure[]> {
  const [ours, bare] = [await measureWork(ourWork), await measureWork(bareWork)];
  return Object.keys(ours).flatMap((action) =>
    [
      { name: `a route of ${POINTS} points, ${action}`, time: ours[action] },
      { name: `the same with two lines of the bare library`, time: bare[action] },
    ].map(({ name, time }) => ({
      name,
      value: Math.max(time, 0) * SLOWDOWN,
      unit: 'ms',
      yardstick: ADDED,
      yardstickName: `what it may add to a frame of a phone that is ${SLOWDOWN} times slower`,
    })),
  );
}
