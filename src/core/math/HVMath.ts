import { Classes } from '#core/system/Classes';
import { Point } from './Point';

const MILES_PER_KM = 0.621371192;
const KM_PER_MILE = 1.609344;
const LITRES_PER_GALLON = 4.54609;

const cross = (ux: number, uy: number, vx: number, vy: number): number => ux * vy - uy * vx;

/** Moves a multi-polyline so that its smallest coordinates become 0 and divides it by `getScale` of its size. */
const moveToOrigin = (
  polylines: Point[][],
  clone: boolean,
  getScale: (width: number, height: number) => number,
): Point[][] => {
  const points = polylines.flat();
  const target = clone ? polylines.map((polyline) => polyline.map((point) => point.clone())) : polylines;
  if (!points.length) return target;
  let [minX, minY, maxX, maxY] = [points[0].x, points[0].y, points[0].x, points[0].y];
  for (const { x, y } of points) {
    minX = Math.min(minX, x);
    minY = Math.min(minY, y);
    maxX = Math.max(maxX, x);
    maxY = Math.max(maxY, y);
  }
  const scale = getScale(maxX - minX, maxY - minY) || 1;
  for (const point of target.flat()) {
    point.x = (point.x - minX) / scale;
    point.y = (point.y - minY) / scale;
  }
  return target;
};

/** Plane geometry, rounding for display and conversions of units. */
export class HVMath {
  static {
    Classes.createClass(HVMath, 'core.math.HVMath');
  }

  /** The value on the straight line through two known ones; beyond them it goes on. */
  static interpolate(
    minValue: number,
    maxValue: number,
    minArgument: number,
    maxArgument: number,
    argument: number,
  ): number {
    const [values, args] = [maxValue - minValue, maxArgument - minArgument];
    return values === 0 || args === 0 ? minValue : minValue + (values * (argument - minArgument)) / args;
  }

  static interpolatePoint(
    result: Point,
    minPoint: Point,
    maxPoint: Point,
    minArgument: number,
    maxArgument: number,
    argument: number,
  ): void {
    result.x = HVMath.interpolate(minPoint.x, maxPoint.x, minArgument, maxArgument, argument);
    result.y = HVMath.interpolate(minPoint.y, maxPoint.y, minArgument, maxArgument, argument);
  }

  static getDist(x: number, y: number): number {
    return Math.sqrt(x * x + y * y);
  }

  /** A distance without a square root: exact on the axes, about 7 % short on the diagonal. */
  static getFastDist(x: number, y: number): number {
    const [a, b] = [Math.abs(x), Math.abs(y)];
    const min = Math.min(a, b);
    return a + b - (min >> 1) - (min >> 2) + (min >> 4);
  }

  static getSqDist(x: number, y: number): number {
    return x * x + y * y;
  }

  /** The direction of a vector in radians, from 0 up to a full turn. */
  static vectorAngle(x: number, y: number): number {
    const angle = Math.atan2(y, x);
    return angle < 0 ? angle + 2 * Math.PI : angle;
  }

  static polarToOrthogonalFlt(result: Point, angle: number, radius: number): void {
    result.x = radius * Math.cos(angle);
    result.y = radius * Math.sin(angle);
  }

  /** The distance to a segment; its nearest point is written into `near`. */
  static distToLine(
    x: number,
    y: number,
    x1: number,
    y1: number,
    x2: number,
    y2: number,
    near: Point = new Point(),
  ): number {
    const [dx, dy] = [x2 - x1, y2 - y1];
    const along = ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy);
    const t = Math.min(1, Math.max(0, along)) || 0;
    // The second end exactly, so that two segments which share a corner are equally near to a point beyond it.
    const [nearX, nearY] = t === 1 ? [x2, y2] : [x1 + t * dx, y1 + t * dy];
    const distance = HVMath.getDist(x - nearX, y - nearY);
    const isMeasured = distance < Number.MAX_VALUE;
    near.x = isMeasured ? nearX : x1;
    near.y = isMeasured ? nearY : y1;
    return isMeasured ? distance : Number.MAX_VALUE;
  }

  /** Whether two segments cross or touch; those on one common line always do. */
  static crossLines(
    x11: number,
    y11: number,
    x12: number,
    y12: number,
    x21: number,
    y21: number,
    x22: number,
    y22: number,
  ): boolean {
    const [ux, uy, vx, vy] = [x12 - x11, y12 - y11, x22 - x21, y22 - y21];
    const ofSecond = cross(x21 - x11, y21 - y11, ux, uy) * cross(x22 - x11, y22 - y11, ux, uy);
    const ofFirst = cross(x11 - x21, y11 - y21, vx, vy) * cross(x12 - x21, y12 - y21, vx, vy);
    return ofSecond <= 0 && ofFirst <= 0;
  }

  static degToRad(degrees: number): number {
    return (degrees * Math.PI) / 180;
  }

  static radToDeg(radians: number): number {
    return (180 * radians) / Math.PI;
  }

  /** Whether the angle between two directions is at most the one of that cosine. */
  static isLinesCloseToParallel(
    x11: number,
    y11: number,
    x12: number,
    y12: number,
    x21: number,
    y21: number,
    x22: number,
    y22: number,
    cosMaxAngle: number,
  ): boolean {
    const [ux, uy, vx, vy] = [x12 - x11, y12 - y11, x22 - x21, y22 - y21];
    return (ux * vx + uy * vy) / (HVMath.getDist(ux, uy) * HVMath.getDist(vx, vy)) >= cosMaxAngle;
  }

  static distToSegment(x: number, y: number, x1: number, y1: number, x2: number, y2: number): number {
    return HVMath.distToLine(x, y, x1, y1, x2, y2);
  }

  static translateMultiPolylineToCoordsBegin(polylines: Point[][], clone = false): Point[][] {
    return moveToOrigin(polylines, clone, () => 1);
  }

  /** Moves a multi-polyline to the origin and scales it so that its longer side spans 0 to 1. */
  static normalizeMultiPolyline(polylines: Point[][], clone = false): Point[][] {
    return moveToOrigin(polylines, clone, Math.max);
  }

  /** Whether a point lies inside the polygon of the first `count` points. */
  static polygonPointIsInside(points: Point[], point: Point, count = points.length): boolean {
    let isInside = false;
    for (let i = 0, j = count - 1; i < count; j = i++) {
      const [a, b] = [points[i], points[j]];
      const isBeside = a.y > point.y !== b.y > point.y;
      if (isBeside && point.x < ((b.x - a.x) * (point.y - a.y)) / (b.y - a.y) + a.x) isInside = !isInside;
    }
    return isInside;
  }

  /** Rounds to that many decimals; a half goes up. */
  static round(value: number, digits = 0): number {
    if (!(digits > 0)) return Math.round(value);
    const factor = 10 ** digits;
    return Math.round(value * factor) / factor;
  }

  /** Rounds for display: the smaller the value, the more decimals. */
  static iround(value: number): number {
    const size = Math.abs(value);
    if (size < 10) return HVMath.round(value, 2);
    return HVMath.round(value, size < 100 ? 1 : 0);
  }

  static kmToMile(value: number, back = false): number {
    return back ? HVMath.mileToKm(value) : value * MILES_PER_KM;
  }

  static mileToKm(value: number): number {
    return value / MILES_PER_KM;
  }

  static celToFahr(value: number): number {
    return (value * 9) / 5 + 32;
  }

  /** Miles per imperial gallon of a consumption in litres per 100 km. */
  static milesPerGallon(litres: number): string {
    return ((100 * LITRES_PER_GALLON) / (KM_PER_MILE * litres)).toFixed(2);
  }

  static literToGallon(litres: number): string {
    return (litres / LITRES_PER_GALLON).toFixed(2);
  }
}
