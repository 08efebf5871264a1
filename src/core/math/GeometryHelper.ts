import { Classes } from '#core/system/Classes';
import type { Point } from './Point';

/** Turns polylines into texts: paths of a drawing and WKT. */
export class GeometryHelper {
  static {
    Classes.createClass(GeometryHelper, 'core.math.GeometryHelper');
  }

  static polyLineToStreamGeometry(polyline: Point[]): string {
    const points = polyline.map(({ x, y }) => `${x},${y}`);
    return points.length ? `M ${points.join(' L ')}` : '';
  }

  static multiPolyLineToStreamGeometry(polylines: Point[][]): string {
    return polylines
      .filter((polyline) => polyline.length)
      .map((polyline) => ` ${GeometryHelper.polyLineToStreamGeometry(polyline)}`)
      .join('');
  }

  static multiPolyLineToWKTMultiPolygon(polylines: Point[][]): string | undefined {
    if (!polylines.length) return undefined;
    const lines = polylines
      .filter((polyline) => polyline.length)
      .map((polyline) => `((${polyline.map(({ x, y }) => `${x} ${y}`).join(', ')}))`);
    return `MULTILINESTRING (${lines.join(', ')})`;
  }
}
