import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setDrawing } from './drawing';
import { LeafletMap } from './leaflet/LeafletMap';
import { pointTo } from './pointTo';

const ICON = { url: '/res/images/trackermarker.svg', w: 44, h: 44, anchor: { x: 22, y: 22 } };
const [START, END] = [53.55, 53.552].map((lat) => ({ lat, lng: 9.96 }));

let map: LeafletMap;

beforeEach(() => {
  document.body.innerHTML = '<div style="width: 300px; height: 400px; position: fixed; inset: 0"></div>';
  const screen = document.body.firstElementChild as HTMLElement;
  map = new LeafletMap(screen, { center: START, zoom: 15, minZoom: 2, maxZoom: 20 });
});
afterEach(() => void vi.restoreAllMocks());

const drive = () => {
  const [car] = [START, START].map((position) => map.createMarker({ icon: ICON, position }));
  const marks = [...document.querySelectorAll('.leaflet-marker-icon')];
  const readPlaces = () => marks.map((mark) => Math.round(mark.getBoundingClientRect().y));
  const before = readPlaces();
  car.setPosition(END, true);
  map.setCenter(END);
  expect(map.getCenter()).toEqual(END);
  return { before, readPlaces };
};

test('a vehicle that the map follows keeps its place before the eye, while the town glides by', () => {
  vi.spyOn(MediaQueryList.prototype, 'matches', 'get').mockReturnValue(false);
  const { before, readPlaces } = drive();
  const [carY, houseY] = before;
  const houses = [0, 500, 999].map((time) => {
    for (const animation of document.getAnimations()) animation.currentTime = time;
    const [car, house] = readPlaces();
    expect(Math.abs(car! - carY!)).toBeLessThan(2);
    return house! - houseY!;
  });
  expect(houses[0]).toBe(0);
  expect(houses[1]).toBeGreaterThan(20);
  expect(houses[2]).toBeGreaterThan(houses[1]! + 20);
});

test('nothing glides for who asked for less motion', () => {
  const { before, readPlaces } = drive();
  expect(document.getAnimations()).toEqual([]);
  expect(readPlaces()[1]! - before[1]!).toBeGreaterThan(40);
});

test('the map stands where it is drawn as soon as somebody draws there', () => {
  vi.spyOn(MediaQueryList.prototype, 'matches', 'get').mockReturnValue(false);
  setDrawing(map, true);
  map.setCenter(END);
  expect(document.getAnimations()).toEqual([]);
});

test('a map that is brought to another place and closer to it is there at once', () => {
  vi.spyOn(MediaQueryList.prototype, 'matches', 'get').mockReturnValue(false);
  map.setCenter(END);
  expect(document.getAnimations()).toHaveLength(1);
  map.setZoom(17);
  expect(document.getAnimations()).toEqual([]);
});

test('a mark turns the shorter way round, and has no beak while it stands', () => {
  const mark = document.createElement('div');
  pointTo(mark);
  expect(mark.children).toHaveLength(0);
  const turns = [350, 10, undefined, 200].map((heading) => {
    pointTo(mark, heading);
    const { style, hidden } = mark.firstElementChild as HTMLElement;
    return hidden ? '' : style.rotate;
  });
  expect(turns).toEqual(['-10deg', '10deg', '', '-160deg']);
});
