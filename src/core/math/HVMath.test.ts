import { expect, test } from 'vitest';
import { GeoUtils } from '#core/utils/GeoUtils';
import { GeometryHelper } from './GeometryHelper';
import { GeoPoint } from './GeoPoint';
import { HVMath } from './HVMath';
import { Point } from './Point';
import { Rect } from './Rect';

test.each<[string, unknown, unknown]>([
  ['an empty range', HVMath.interpolate(10, 20, 5, 5, 7), 10],
  ['beyond the range', HVMath.interpolate(0, 10, 0, 1, 2), 20],
  [
    'fast distance',
    [HVMath.getFastDist(10, 0), HVMath.getFastDist(10, 10), HVMath.getFastDist(-3, 4)],
    [10, 13, 6],
  ],
  [
    'angles',
    [HVMath.vectorAngle(0, 0), HVMath.vectorAngle(-1, 0), HVMath.vectorAngle(0, -2)],
    [0, Math.PI, 1.5 * Math.PI],
  ],
  ['touching', HVMath.crossLines(0, 0, 10, 0, 5, 0, 5, 5), true],
  ['on one line, apart', HVMath.crossLines(0, 0, 1, 0, 2, 0, 3, 0), true],
  ['parallel', HVMath.crossLines(0, 0, 1, 0, 0, 1, 1, 1), false],
  ['missing each other', HVMath.crossLines(0, 0, 1, 1, 0, 1, -1, 2), false],
  ['same direction', HVMath.isLinesCloseToParallel(0, 0, 1, 0, 5, 5, 7, 5, 0.9), true],
  ['opposite direction', HVMath.isLinesCloseToParallel(0, 0, 1, 0, 0, 0, -1, 0, 0.9), false],
  ['no length', HVMath.isLinesCloseToParallel(0, 0, 0, 0, 0, 0, -1, 0, -1), false],
  ['round', [2.5, -2.5].map((value) => HVMath.round(value)), [3, -2]],
  ['round to digits', [HVMath.round(1.23456, 3), HVMath.round(7.9, -1)], [1.235, 8]],
  ['iround', [9.876, 12.34, 123.5].map(HVMath.iround), [9.88, 12.3, 124]],
  ['miles', [HVMath.kmToMile(100), HVMath.kmToMile(62.1371192, true)], [62.1371192, 100]],
  [
    'units',
    [HVMath.celToFahr(-40), HVMath.literToGallon(10), HVMath.milesPerGallon(10)],
    [-40, '2.20', '28.25'],
  ],
  ['no consumption', HVMath.milesPerGallon(0), 'Infinity'],
  ['heading east', Math.round(GeoUtils.getHeading(0, 0, 1, 0)), 90],
  ['one degree north', Math.round(GeoUtils.getDist(10, 50, 10, 51) / 100), 1112],
])('%s', (_, result, expected) => {
  expect(result).toEqual(expected);
});

test.each([
  [[5, 5, 0, 0, 0, 0], Math.sqrt(50), [0, 0]],
  [[12, 0, 0, 0, 10, 0], 2, [10, 0]],
  [[5, 3, 0, 0, 10, 0], 3, [5, 0]],
  [[-1, 0, 0, 0, 10, 0], 1, [0, 0]],
  [[-0.8, 0, 5.7, 0, 0.2, 0], 1, [0.2, 0]],
])('distance and nearest point of %j', (numbers, distance, [x, y]) => {
  const near = new Point();
  const [px, py, x1, y1, x2, y2] = numbers;
  expect(HVMath.distToLine(px, py, x1, y1, x2, y2, near)).toBe(distance);
  expect(near).toEqual(new Point(x, y));
  expect(HVMath.distToSegment(px, py, x1, y1, x2, y2)).toBe(distance);
});

test('polylines are moved, scaled and written', () => {
  const line = [new Point(2, 3), new Point(6, 5)];
  expect(HVMath.normalizeMultiPolyline([line], true)).toEqual([[new Point(0, 0), new Point(1, 0.5)]]);
  expect(HVMath.translateMultiPolylineToCoordsBegin([line])[0]).toBe(line);
  expect(GeometryHelper.polyLineToStreamGeometry(line)).toBe('M 0,0 L 4,2');
  expect(GeometryHelper.multiPolyLineToStreamGeometry([line, [], [new Point(1, 1)]])).toBe(
    ' M 0,0 L 4,2 M 1,1',
  );
  expect(GeometryHelper.multiPolyLineToWKTMultiPolygon([])).toBeUndefined();
  expect(
    HVMath.polygonPointIsInside([new Point(0, 0), new Point(4, 0), new Point(0, 4)], new Point(1, 1)),
  ).toBe(true);
});

test('rectangles touch, clip and grow', () => {
  const rect = new Rect(0, 0, 10, 10);
  expect(rect.rectIsIntersect(new Rect(10, 0, 5, 5))).toBe(true);
  expect(rect.rectIsIntersect(new Rect(11, 0, 5, 5))).toBe(false);
  expect(rect.xyInRect(10, 10)).toBe(true);
  expect(rect.clippedRect(new Rect(20, 20, 5, 5), new Rect(0, 0, 0, 0))).toEqual(new Rect(20, 20, -10, -10));
  rect.expand(new Rect(-5, 20, 1, 1));
  expect(rect).toEqual(new Rect(-5, 0, 15, 21));
});

test('a coordinate of zero is no position', () => {
  const valid = [new GeoPoint(37.6, 55.88), new GeoPoint(0, 55.88), new GeoPoint()].map((point) =>
    point.isValid(),
  );
  expect(valid).toEqual([true, false, false]);
});
