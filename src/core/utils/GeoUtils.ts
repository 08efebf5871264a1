import { HVMath } from '#core/math/HVMath';

const EARTH_RADIUS = 6371000;

/** Distances and headings on the earth's surface. The longitude comes before the latitude. */
export const GeoUtils = {
  /** The great-circle distance in metres. */
  getDist(lng1: number, lat1: number, lng2: number, lat2: number): number {
    const [l1, f1, l2, f2] = [lng1, lat1, lng2, lat2].map((degrees) => (degrees / 180) * Math.PI);
    const a = Math.sin((f1 - f2) / 2) ** 2 + Math.cos(f2) * Math.cos(f1) * Math.sin((l1 - l2) / 2) ** 2;
    return 2 * Math.asin(Math.sqrt(a)) * EARTH_RADIUS;
  },

  /** The heading at the first position towards the second: 0 is north, 90 east, −90 west. */
  getHeading(lng1: number, lat1: number, lng2: number, lat2: number): number {
    const [l1, f1, l2, f2] = [lng1, lat1, lng2, lat2].map(HVMath.degToRad);
    const y = Math.sin(l2 - l1) * Math.cos(f2);
    const x = Math.cos(f1) * Math.sin(f2) - Math.sin(f1) * Math.cos(f2) * Math.cos(l2 - l1);
    return HVMath.radToDeg(Math.atan2(y, x));
  },
};
