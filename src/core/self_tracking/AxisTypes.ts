/** The axes of a phone or car, and the directions along them. */
export const AxisTypes = {
  XPlus: 'XPlus',
  XMinus: 'XMinus',
  YPlus: 'YPlus',
  YMinus: 'YMinus',
  ZPlus: 'ZPlus',
  ZMinus: 'ZMinus',
  X: 'x',
  Y: 'y',
  Z: 'z',
  ALL: ['XPlus', 'XMinus', 'YPlus', 'YMinus', 'ZPlus', 'ZMinus'],
} as const;

export const AXES = ['x', 'y', 'z'] as const;

export type Axis = (typeof AXES)[number];
export type AxisDirection = (typeof AxisTypes.ALL)[number];

/** Numbers along three axes. */
export type Point3D = Record<Axis, number>;

/** A number for each axis. */
export const alongAxes = (read: (axis: Axis) => number): Point3D => ({
  x: read('x'),
  y: read('y'),
  z: read('z'),
});
