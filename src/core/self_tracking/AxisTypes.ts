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

export type Axis = 'x' | 'y' | 'z';
export type AxisDirection = (typeof AxisTypes.ALL)[number];
