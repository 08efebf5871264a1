import { beforeEach, expect, test } from 'vitest';
import { setDrawing } from './drawing';
import { GoogleMap } from './google/GoogleMap';
import { type FakePolygon, maps } from './google/mapApi.fixture';
import type { IGeoMap, LatLng } from './IGeoMap';
import { LeafletMap } from './leaflet/LeafletMap';

const CENTER = { lat: 53.55, lng: 9.96 };
const SQUARE = [
  { lat: 53.54, lng: 9.95 },
  { lat: 53.56, lng: 9.95 },
  { lat: 53.56, lng: 9.97 },
  { lat: 53.54, lng: 9.97 },
];
const STYLE = { fillColor: '#0093d7', fillOpacity: 0.1, strokeColor: '#0093d7', strokeWeight: 2 };

let screen: HTMLElement;
let map: IGeoMap;
let told: string[];

const listen = (
  name: string,
  source: { on(type: string, listener: () => void): unknown },
  ...types: string[]
) => {
  for (const type of types) source.on(type, () => told.push(`${name} ${type}`));
};

/** Touches the map at so many pixels from its middle. */
const touch = (type: string, x = 0, y = 0) => {
  const target = screen.querySelector('canvas')!;
  const at = { clientX: 150 + x, clientY: 200 + y, bubbles: true, button: 0 };
  target.dispatchEvent(
    type.startsWith('pointer')
      ? new PointerEvent(type, { ...at, isPrimary: true })
      : new MouseEvent(type, at),
  );
};

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));

beforeEach(() => {
  document.body.innerHTML = '<div style="width: 300px; height: 400px; position: fixed; inset: 0"></div>';
  screen = document.body.firstElementChild as HTMLElement;
  map = new LeafletMap(screen, { center: CENTER, zoom: 12, minZoom: 2, maxZoom: 20 });
  told = [];
  listen('map', map, 'click', 'dragstart');
});

test('a tap on an area is one on the map too, unless the area keeps it', async () => {
  const area = map.createPolygon({ style: STYLE });
  area.setPath(SQUARE);
  listen('area', area, 'click');
  await nextFrame();
  touch('click');
  touch('click', 140, 0);
  expect(told).toEqual(['area click', 'map click', 'map click']);

  told = [];
  const figure = map.createPolygon({ style: STYLE, zIndex: 1, holdsTaps: true });
  figure.setPath(SQUARE);
  listen('figure', figure, 'click');
  await nextFrame();
  touch('click');
  figure.remove();
  await nextFrame();
  touch('click');
  expect(told).toEqual(['figure click', 'area click', 'map click']);
});

test('a finger drags an area that can be dragged, and the map beside it', async () => {
  const area = map.createPolygon({ style: STYLE, draggable: true });
  area.setPath(SQUARE);
  listen('area', area, 'dragstart', 'dragend');
  const way = { lat: 0, lng: 0 };
  area.on<LatLng>('drag', (_, { lat, lng }) => {
    way.lat += lat;
    way.lng += lng;
  });
  await nextFrame();
  // Some browsers begin to drag the map with it.
  map.getDiv().addEventListener('pointerdown', () => told.push('map pointerdown'));
  const drag = (x: number) => {
    for (const type of ['pointerdown', 'mousedown']) touch(type, x);
    for (const type of ['pointermove', 'mousemove']) touch(type, x + 20);
    for (const type of ['pointerup', 'mouseup']) touch(type, x + 20);
  };
  drag(0);
  expect(told).toEqual(['area dragstart', 'area dragend']);
  // The whole world has 256 pixels at zoom 0.
  expect(way.lng).toBeCloseTo((20 * 360) / (256 * 2 ** 12), 6);
  expect(way.lat).toBeCloseTo(0);
  told = [];
  drag(-140);
  expect(told).toEqual(['map pointerdown', 'map dragstart']);
});

test("the areas of a provider's map tell the same, though its script keeps taps to itself", () => {
  map = new GoogleMap(google.maps, screen, { center: CENTER, zoom: 12, minZoom: 2, maxZoom: 20 });
  listen('map', map, 'click');
  const shifts: LatLng[] = [];
  for (const holdsTaps of [false, true]) {
    const area = map.createPolygon({ style: STYLE, holdsTaps, draggable: true });
    area.setPath(SQUARE);
    listen(holdsTaps ? 'figure' : 'area', area, 'click', 'dragend');
    area.on<LatLng>('drag', (_, shift) => shifts.push(shift));
  }
  const [area, figure] = [...maps.at(-1)!.things] as FakePolygon[];
  area.fire('click');
  figure.fire('click');
  expect(told).toEqual(['area click', 'map click', 'figure click']);

  // While somebody draws, the area lets his taps through.
  told = [];
  setDrawing(map, true);
  area.fire('click');
  figure.fire('click');
  expect(told).toEqual(['map click', 'figure click']);
  area.fire('dragstart');
  area.setPath([new google.maps.LatLng(54.54, 7.95)]);
  area.fire('drag');
  area.fire('dragend');
  expect(shifts[0].lat).toBeCloseTo(1);
  expect(shifts[0].lng).toBeCloseTo(-2);
  expect(told.at(-1)).toBe('area dragend');
});

test("what lies on a provider's map has no place there before its page is seen", () => {
  screen.hidden = true;
  map = new GoogleMap(google.maps, screen, { center: CENTER, zoom: 12, minZoom: 2, maxZoom: 20 });
  const onAdd = (pane: Element) => pane.append('here');
  const overlay = map.createOverlay({ onAdd, onRemove: () => {}, draw: () => {} });
  overlay.setAttached(true);
  expect([screen.textContent, overlay.getProjection()]).toEqual(['here', undefined]);
  screen.hidden = false;
  const projection = overlay.getProjection()!;
  expect(projection.fromDivPixelToLatLng(projection.fromLatLngToDivPixel(CENTER))).toEqual(CENTER);
});

test('a map that is closed leaves the keys to the next page', () => {
  const press = () => {
    const event = new KeyboardEvent('keydown', {
      key: 'ArrowDown',
      keyCode: 40,
      bubbles: true,
      cancelable: true,
    });
    document.body.dispatchEvent(event);
    return event.defaultPrevented;
  };
  map.getDiv().focus();
  expect(press()).toBe(true);
  map.remove?.();
  expect(press()).toBe(false);
});
