import { HVMath } from '#core/math/HVMath';

/** The functions that a formula may call: these and no others. */
export const MetaF = {
  ceil: Math.ceil,
  floor: Math.floor,
  round: HVMath.round,
  iround: HVMath.iround,
  pow: Math.pow,
  abs: Math.abs,
  sin: Math.sin,
  cos: Math.cos,
  kmToMile: HVMath.kmToMile,
  celToFahr: HVMath.celToFahr,
  literToGallon: HVMath.literToGallon,
  milesPerGallon: HVMath.milesPerGallon,
} as const;
