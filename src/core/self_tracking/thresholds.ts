import { Physics } from '#core/math/Physics';
import { type Axis, type AxisDirection, AxisTypes } from './AxisTypes';
import type { Point3D } from './sensors/ISensor';

/** What both generations of detectors keep under the same keys: from which acceleration on something has happened, in g. */
export const THRESHOLDS = {
  G_XPlus: ['g_XPlus', 0.25],
  G_XMinus: ['g_XMinus', -0.25],
  G_YPlus: ['g_YPlus', 0.25],
  G_YMinus: ['g_YMinus', -0.25],
  G_ZPlus: ['g_ZPlus', 0.25],
  G_ZMinus: ['g_ZMinus', -0.25],
  CooldownMS: ['cooldownMS', 0],
} as const;

type Thresholds = Record<`getG_${AxisDirection}`, () => number>;

const AXES = { X: 'x', Y: 'y', Z: 'z' } as const;

/** The axis of a direction: "x" of "XPlus". */
const getAxis = (direction: AxisDirection): Axis => AXES[direction[0] as keyof typeof AXES];

/** The directions in which an acceleration in m/s² lies beyond its threshold, with its value there in g. */
export function findExceeded(acceleration: Point3D, thresholds: Thresholds) {
  return AxisTypes.ALL.map((direction) => {
    const axis = getAxis(direction);
    return { direction, axis, value: acceleration[axis] / Physics.GRAVITY_ACC };
  }).filter(({ direction, value }) => {
    const threshold = thresholds[`getG_${direction}`]();
    return direction.endsWith('Plus') ? value > threshold : value < threshold;
  });
}
