import { HVMath } from '#core/math/HVMath';
import { fill } from '#core/resources/templates';
import { usesMiles } from '#core/utils/measurement/usesMiles';

const write = (speed: number | string): string =>
  fill(usesMiles() ? 'MILE_H_TEMPLATE' : 'KM_H_TEMPLATE', { speed });

export const getSpeedUnit = (): string => write('').trim();

/** The speed of a rule in the user's own unit, such as "130 km/h". */
export const writeSpeed = (kmh: string): string =>
  write(usesMiles() ? Math.round(HVMath.kmToMile(Number(kmh))) : kmh);
