import { afterEach, beforeEach, expect, test } from 'vitest';
import { GeoPoint } from '#core/math/GeoPoint';
import { create } from '#core/system/create';
import { GeoObject } from './GeoObject';
import { GoogleCamera } from './GoogleCamera';
import { LeafletMap } from './maps/leaflet/LeafletMap';

const HOME = { lat: 53.55, lng: 9.96 };

let screen: HTMLElement;
let map: LeafletMap;
let camera: GoogleCamera;
/** How often the camera has told that it no longer follows. */
let given = 0;

beforeEach(() => {
  screen = document.createElement('div');
  screen.style.cssText = 'width: 300px; height: 400px';
  document.body.append(screen);
  map = new LeafletMap(screen, { center: HOME, zoom: 12, minZoom: 2, maxZoom: 20 });
  camera = new GoogleCamera(map);
  given = 0;
  camera.on('clearWatch', () => given++);
});

afterEach(() => screen.remove());

const createCar = (options?: { lat: number; lng: number }) => create(GeoObject, options);

/** Moves the map as a finger does, by pixels. */
function drag(x: number, y: number): void {
  const send = (type: string, clientX: number, clientY: number) =>
    screen
      .querySelector('.leaflet-map-pane')!
      .dispatchEvent(new MouseEvent(type, { bubbles: true, clientX, clientY }));
  send('mousedown', 150, 200);
  send('mousemove', 150 + x, 200 + y);
  send('mouseup', 150 + x, 200 + y);
}

/** The centre to about a metre. */
const readCenter = () => {
  const { lat, lng } = camera.getCenter();
  return [Number(lat!.toFixed(5)), Number(lng!.toFixed(5))];
};

test('a car is centred and zoomed at, at once or as soon as it has a place', () => {
  camera.watchObject(createCar({ lat: 53.5, lng: 10 }), true, true, true);
  expect([readCenter(), camera.getZoom()]).toEqual([[53.5, 10], 15]);
  const car = createCar();
  const found = camera.watchObject(car, true, true, true)!;
  expect([readCenter(), found.state()]).toEqual([[53.5, 10], 'pending']);
  car.setPos(new GeoPoint(9.9, 53.4));
  expect([readCenter(), found.state()]).toEqual([[53.4, 9.9], 'resolved']);
});

test('the view moves along with the car, however far the user has dragged it inside the view', () => {
  const car = createCar(HOME);
  camera.watchObject(car, true);
  drag(60, 0);
  const [lat, lng] = readCenter();
  for (let step = 1; step <= 50; step++) car.setPos(new GeoPoint(HOME.lng, HOME.lat + step * 0.00002));
  expect(readCenter()).toEqual([Number((lat! + 0.001).toFixed(5)), lng]);
  expect(given).toBe(0);
});

test('dragged out of view the car is left alone', () => {
  const car = createCar(HOME);
  camera.watchObject(car, true);
  drag(200, 0);
  const center = readCenter();
  car.setPos(new GeoPoint(9.9, 53.4));
  expect([readCenter(), given]).toEqual([center, 1]);
});

test('a car that the program has left out of view comes back with its next move', () => {
  const car = createCar(HOME);
  camera.watchObject(car, true);
  camera.setCenter(50, 8);
  car.setPos(new GeoPoint(9.97, 53.56));
  expect([readCenter(), given]).toEqual([[53.56, 9.97], 0]);
});

test('a phone without a fix is followed until it has one, whatever the user does meanwhile', () => {
  const phone = createCar();
  camera.watchObject(phone, true);
  drag(200, 0);
  camera.setZoom(9);
  phone.setPos(new GeoPoint(9.9, 53.4));
  expect([readCenter(), given]).toEqual([[53.4, 9.9], 0]);
});

test('following nobody ends silently, and what was to be centred stays where it is', () => {
  camera.watchObject(createCar({ lat: 53.5, lng: 10 }), true);
  expect(camera.watchObject(null)).toBeUndefined();
  camera.setCenter(50, 8);
  camera.showCenterObject();
  expect([readCenter(), given]).toEqual([[50, 8], 0]);
});

test.each([
  [18, true, 15],
  [12, 18, 18],
  [19, 18, 19],
  [12, undefined, 12],
] as const)('from zoom %i to an object with zoom %s: %i', (before, zoom, after) => {
  camera.setZoom(before);
  camera.fitObject(createCar({ lat: 53.5, lng: 10 }), zoom);
  expect([readCenter(), camera.getZoom()]).toEqual([[53.5, 10], after]);
});

test('a route is shown as a whole, on a hidden map as soon as that has a size', () => {
  const bounds = { southWest: { lat: 53.5, lng: 9.9 }, northEast: { lat: 53.6, lng: 10 } };
  screen.style.display = 'none';
  map.resize();
  camera.showRoute({ getBounds: () => bounds }, 10);
  screen.style.display = '';
  map.resize();
  const [lat, lng] = readCenter();
  expect([lat!.toFixed(2), lng!.toFixed(2), camera.getZoom()]).toEqual(['53.55', '9.95', 11]);
  const resize = (width: number) => {
    screen.style.width = `${width}px`;
    map.resize();
    return camera.getZoom();
  };
  expect([resize(80), resize(300)]).toEqual([8, 11]);
  drag(10, 0);
  expect([resize(80), resize(300)]).toEqual([11, 11]);
  camera.showRoute({ getBounds: () => null }, 10);
  expect(camera.getZoom()).toBe(10);
  const parked = { lat: 53.5, lng: 10 };
  camera.showRoute({ getBounds: () => ({ southWest: parked, northEast: parked }) });
  expect([readCenter(), camera.getZoom()]).toEqual([[expect.closeTo(53.5), expect.closeTo(10)], 17]);
});
