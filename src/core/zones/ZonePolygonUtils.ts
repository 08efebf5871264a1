import { GeoPoint } from '#core/math/GeoPoint';
import { HVMath } from '#core/math/HVMath';
import { Point } from '#core/math/Point';
import { Classes } from '#core/system/Classes';

const meanOf = (values: number[]): number =>
  values.reduce((sum, value) => sum + value, 0) / (values.length || 1);

/** The middle of an outline is the mean of its corners, on the map as on the screen. */
export class ZonePolygonUtils {
  static {
    Classes.createClass(ZonePolygonUtils, 'core.zones.ZonePolygonUtils');
  }

  static getCenterPos(points: readonly Point[]): Point {
    return new Point(meanOf(points.map(({ x }) => x)), meanOf(points.map(({ y }) => y)));
  }

  /** Moves the points themselves. */
  static setCenterPos(
    points: readonly Point[],
    to: Point,
    from: Point = ZonePolygonUtils.getCenterPos(points),
  ): void {
    for (const point of points) {
      point.x += to.x - from.x;
      point.y += to.y - from.y;
    }
  }

  /** Whether a place lies in the polygon of the first corners. */
  static isPointInside(points: readonly GeoPoint[], place: GeoPoint, count = points.length): boolean {
    const toPoint = ({ lng, lat }: GeoPoint) => new Point(lng, lat);
    return HVMath.polygonPointIsInside(points.map(toPoint), toPoint(place), count);
  }

  static getCenterGeoPos(points: readonly GeoPoint[]): GeoPoint {
    return new GeoPoint(meanOf(points.map(({ lng }) => lng!)), meanOf(points.map(({ lat }) => lat!)));
  }

  /** Moves the corners themselves. */
  static setCenterGeoPos(
    points: readonly GeoPoint[],
    to: GeoPoint,
    from: GeoPoint = ZonePolygonUtils.getCenterGeoPos(points),
  ): void {
    for (const point of points) {
      point.lng! += to.lng! - from.lng!;
      point.lat! += to.lat! - from.lat!;
    }
  }
}
