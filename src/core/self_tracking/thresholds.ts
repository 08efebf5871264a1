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

/** The threshold of each direction, in g. */
export const listThresholds = (thresholds: Thresholds) =>
  AxisTypes.ALL.map((direction) => ({
    direction,
    axis: getAxis(direction),
    value: thresholds[`getG_${direction}`](),
  }));

/** The directions in which an acceleration in m/s² lies beyond its threshold, with its value there in g. */
export const findExceeded = (acceleration: Point3D, thresholds: Thresholds) =>
  listThresholds(thresholds).flatMap(({ direction, axis, value: threshold }) => {
    const value = acceleration[axis] / Physics.GRAVITY_ACC;
    const isExceeded = direction.endsWith('Plus') ? value > threshold : value < threshold;
    return isExceeded ? { direction, axis, value } : [];
  });
