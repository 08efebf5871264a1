import { expect, test } from 'vitest';
import { traceLine } from './traceLine';

const FRAME = { scale: 1, left: 0, top: 0, width: 100, height: 100 };

/** Which of these points a line six pixels wide covers. */
function readCover(places: number[], points: [x: number, y: number][], frame = FRAME): boolean[] {
  const context = document.createElement('canvas').getContext('2d')!;
  context.lineWidth = 6;
  const { line } = traceLine(places, frame);
  return points.map(([x, y]) => context.isPointInStroke(line, x, y));
}

test.each([
  [
    'goes round its corners',
    [10, 10, 50, 10, 50, 90],
    [
      [30, 10],
      [50, 50],
      [30, 50],
    ],
    [true, true, false],
  ],
  [
    'comes in from far away and leaves again',
    [-1e6, 50, 1e6, 50],
    [
      [1, 50],
      [99, 50],
    ],
    [true, true],
  ],
  [
    'passes by',
    [-50, 90, 90, 250],
    [
      [50, 90],
      [10, 99],
    ],
    [false, false],
  ],
  [
    'goes there and back',
    [10, 50, 90, 50, 10, 50, 10, 90],
    [
      [50, 50],
      [10, 70],
    ],
    [true, true],
  ],
  [
    'bends little by little',
    Array.from({ length: 200 }, (_, i) => (i % 2 ? ((i - 1) / 20) ** 2 : i / 2)),
    [
      [50, 25],
      [90, 81],
    ],
    [true, true],
  ],
] as [string, number[], [number, number][], boolean[]][])('a line that %s', (_, places, points, cover) => {
  expect(readCover(places, points)).toEqual(cover);
});

test('a line without a place, or with one, is no fault', () => {
  expect(readCover([], [[0, 0]])).toEqual([false]);
  expect(readCover([20, 20], [[50, 50]])).toEqual([false]);
});
