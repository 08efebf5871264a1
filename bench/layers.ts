import '#start';
import { Deferred } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { LeafletMap } from '#core/geo/maps/leaflet/LeafletMap';
import { TrackerLayer } from '#core/layers/trackers/google/TrackerLayer';
import '../src/core/layers/trackers/google/trackerView.css';
import { ZoneLayer } from '#core/layers/zones/google/ZoneLayer';
import '../src/core/layers/zones/google/zoneView.css';
import { GeoPoint } from '#core/math/GeoPoint';
import '#core/resources/imageTable';
import { RoutePoint } from '#core/routes/RoutePoint';
import { create } from '#core/system/create';
import type { ITracker } from '#core/trackers/ITracker';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { Tracker } from '#core/trackers/Tracker';
import { User } from '#core/user/User';
import type { IZone } from '#core/zones/IZone';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { ZonePolygon } from '#core/zones/ZonePolygon';
import { afterFrame } from './tools/afterFrame';
import type { Figure } from './tools/Figure';
import { SLOWDOWN } from './tools/SLOWDOWN';

const ZONES = 300;
const CORNERS = 40;
const VEHICLES = 1000;

/** What any frame may take on a phone that is so many times slower than this machine. */
const FRAME = 50;

const RUNS = 9;
/** Milliseconds until a drag, a zoom and a glide have come to their end. */
const PAN_TIME = 150;
const ZOOM_TIME = 400;
const MOVE_TIME = 1200;

const CENTER = { lat: 53.55, lng: 9.96 };

import.meta.glob('../src/core/layers/*/google/*.html', { eager: true });

/** A place in the town, of so many. */
const spread = (index: number, count: number) => ({
  lat: CENTER.lat + 0.05 * Math.sin(index * 2.4) * Math.sqrt(index / count),
  lng: CENTER.lng + 0.08 * Math.cos(index * 2.4) * Math.sqrt(index / count),
});

function createZones(): IZoneManager {
  const zones = new HashTableCollection<IZone>();
  for (let index = 0; index < ZONES; index++) {
    const { lat, lng } = spread(index, ZONES);
    const zone = create(ZonePolygon, { id: String(index), name: `Depot ${index}`, color: '#0052ae' });
    zone.__setPoints(
      Array.from({ length: CORNERS }, (_, corner) => {
        const angle = (2 * Math.PI * corner) / CORNERS;
        return new GeoPoint(lng + 0.004 * Math.cos(angle), lat + 0.002 * Math.sin(angle));
      }),
    );
    zones.addItem(zone.getId(), zone);
  }
  return { getCollection: () => zones } as unknown as IZoneManager;
}

function createVehicles(): ITrackerManager {
  const trackers = new HashTableCollection<ITracker>();
  const user = new User();
  for (let index = 0; index < VEHICLES; index++) {
    const tracker = new Tracker(user);
    tracker.loadFromData({ imei: String(index), name: `Vehicle ${index}`, comment: '', Autorenewal: false });
    tracker.setRoutePoint(Object.assign(new RoutePoint(), spread(index, VEHICLES)));
    trackers.addItem(tracker.getImei(), tracker);
  }
  return { getTrackers: () => trackers } as unknown as ITrackerManager;
}

/** The longest work for a frame while something goes on. */
async function followFrames(milliseconds: number, begin: () => void): Promise<number> {
  const done = new Deferred();
  const end = performance.now() + milliseconds;
  let longest = 0;
  const follow = () => {
    const start = performance.now();
    afterFrame(() => {
      longest = Math.max(longest, performance.now() - start);
      if (performance.now() < end) requestAnimationFrame(follow);
      else done.resolve();
    });
  };
  requestAnimationFrame(() => {
    follow();
    begin();
  });
  await done;
  return longest;
}

/** Whatever else this machine does only adds to a time. */
async function measureBest(milliseconds: number, begin: (run: number) => void): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) times.push(await followFrames(milliseconds, () => begin(run)));
  return Math.min(...times);
}

/** Milliseconds in which nothing else gets a turn while all vehicles drive on; the best of several times. */
async function measureMoves(vehicles: ITrackerManager): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const done = new Deferred();
    let [last, longest] = [performance.now(), 0];
    const end = last + MOVE_TIME;
    const next = () => {
      const now = performance.now();
      longest = Math.max(longest, now - last);
      last = now;
      if (now < end) afterFrame(next);
      else done.resolve();
    };
    next();
    setTimeout(() => drive(vehicles, run));
    await done;
    times.push(longest);
  }
  return Math.min(...times);
}

/** A finger goes over the map by so many pixels. */
function drag(screen: HTMLElement, way: number): void {
  const touch = (type: string, x: number) =>
    screen
      .querySelector('canvas')!
      .dispatchEvent(new MouseEvent(type, { clientX: 195 + x, clientY: 400, bubbles: true }));
  const steps = [0.25, 0.5, 0.75, 1];
  touch('mousedown', 0);
  const next = () => {
    const step = steps.shift();
    if (step) {
      touch('mousemove', way * step);
      requestAnimationFrame(next);
    } else touch('mouseup', way);
  };
  next();
}

/** What the service tells of all vehicles at once, as a rule every twenty seconds. */
function drive(vehicles: ITrackerManager, run: number): void {
  vehicles.getTrackers().forEach((tracker, index) => {
    const { lat, lng } = spread(index, VEHICLES);
    const place = { lat: lat + 0.0005 * (run % 2), lng };
    tracker.setRoutePoint(Object.assign(new RoutePoint(), place, { angle: 90 * run }));
  });
}

function showAll(zones: IZoneManager, vehicles: ITrackerManager): LeafletMap {
  const screen = document.createElement('div');
  screen.style.height = '844px';
  document.body.replaceChildren(screen);
  const map = new LeafletMap(screen, {
    center: CENTER,
    zoom: 13,
    minZoom: 2,
    maxZoom: 20,
    zoomControl: true,
  });
  create(ZoneLayer, { id: 'zones' }).setParams({ map, manager: zones });
  create(TrackerLayer, { id: 'trackers' }).setParams({ map, manager: vehicles });
  return map;
}

export async function measure(): Promise<Figure[]> {
  const [zones, vehicles] = [createZones(), createVehicles()];
  let map!: LeafletMap;
  const shown = await followFrames(100, () => {
    map = showAll(zones, vehicles);
  });
  const panned = await measureBest(PAN_TIME, (run) => drag(map.getDiv(), run % 2 ? 200 : -200));
  const buttons = map.getDiv().querySelectorAll<HTMLElement>('.leaflet-bar a');
  const moved = await measureMoves(vehicles);
  const zoomed = await measureBest(ZOOM_TIME, (run) => buttons[run % 2].click());
  const what = `${ZONES} zones of ${CORNERS} corners and ${VEHICLES} vehicles`;
  const frame = `any frame of a phone that is ${SLOWDOWN} times slower`;
  return [
    {
      name: `${what}, until they are there`,
      time: shown,
      yardstick: 1000,
      yardstickName: 'a second on such a phone',
    },
    { name: `${what}, panned`, time: panned, yardstick: FRAME, yardstickName: frame },
    { name: `${what}, all of which drive on`, time: moved, yardstick: FRAME, yardstickName: frame },
    { name: `${what}, zoomed`, time: zoomed, yardstick: FRAME, yardstickName: frame },
  ].map(({ time, ...figure }) => ({ ...figure, value: time * SLOWDOWN, unit: 'ms' }));
}
