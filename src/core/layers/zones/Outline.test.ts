import { expect, test } from 'vitest';
import type { LatLng } from '#core/geo/maps/IGeoMap';
import { Point } from '#core/math/Point';
import { findEdge, Outline } from './Outline';

type Pair = [lng: number, lat: number];

const toPlaces = (pairs: Pair[]): LatLng[] => pairs.map(([lng, lat]) => ({ lng, lat }));
const SQUARE: Pair[] = [
  [0, 0],
  [10, 0],
  [10, 10],
  [0, 10],
];

test.each<[what: string, corners: Pair[], count: number]>([
  [
    'two corners',
    [
      [0, 0],
      [10, 0],
    ],
    0,
  ],
  [
    'a triangle',
    [
      [0, 0],
      [10, 0],
      [5, 5],
    ],
    3,
  ],
  [
    'three corners on one line',
    [
      [0, 0],
      [5, 0],
      [10, 0],
    ],
    0,
  ],
  ['a chain whose last corner would close it across an edge', [...SQUARE, [15, 5]], 4],
  [
    'a chain that comes back on itself',
    [
      [0, 0],
      [10, 0],
      [10, 10],
      [5, 0],
    ],
    3,
  ],
])('an open chain can be closed as far as no edge is crossed: %s', (_, corners, count) => {
  expect(new Outline(toPlaces(corners), false).countValid()).toBe(count);
});

test.each<[what: string, isClosed: boolean, index: number, to: Pair, isAllowed: boolean]>([
  ['outwards', true, 0, [-5, -5], true],
  ['across the opposite edge', true, 0, [5, 15], false],
  ['onto an edge beside it', true, 0, [5, 10], false],
  ['onto the line of its neighbours', true, 0, [-1e-4, 20], false],
  ['where only the missing edge would be crossed', false, 0, [5, 15], false],
  ['the end of a chain where a ring would be crossed', false, 3, [20, 5], true],
])('a corner moves as long as the outline stays simple: %s', (_, isClosed, index, [lng, lat], isAllowed) => {
  expect(new Outline(toPlaces(SQUARE), isClosed).canMove(index, { lng, lat })).toBe(isAllowed);
});

test('a closed outline keeps three corners, and loses none whose gap would cross an edge', () => {
  const triangle = toPlaces(SQUARE.slice(0, 3));
  expect([0, 1, 2].map((index) => new Outline(triangle, true).canRemove(index))).toEqual([
    false,
    false,
    false,
  ]);
  expect(new Outline(triangle, false).canRemove(1)).toBe(true);
  // Without its second corner the outline would go through what lies behind that.
  const bent = toPlaces([
    [0, 0],
    [20, 5],
    [0, 10],
    [5, 8],
    [-5, 5],
    [5, 2],
  ]);
  expect(new Outline(bent, true).canRemove(1)).toBe(false);
  expect(new Outline(bent, true).canRemove(4)).toBe(true);
});

test('a finger splits the nearest edge, but not beside a corner', () => {
  const corners = SQUARE.map(([x, y]) => new Point(10 * x, 10 * y));
  const find = (x: number, y: number, isClosed = true) => findEdge(corners, isClosed, new Point(x, y), 16);
  expect(find(50, 10)).toEqual({ index: 0, near: { x: 50, y: 0 } });
  expect(find(-5, 50)).toEqual({ index: 3, near: { x: 0, y: 50 } });
  expect([find(-5, 50, false), find(10, 5), find(50, 50)]).toEqual([undefined, undefined, undefined]);
});
