import { HVMath } from '#core/math/HVMath';
import { Strings } from '#core/resources/Strings';
import { usesMiles } from '#core/utils/measurement/usesMiles';

export const getDistanceUnit = (): string => Strings.get(usesMiles() ? 'MILE' : 'KM');

/** The kilometres of a distance that the user has typed. */
export const toKm = (distance: number): number => (usesMiles() ? HVMath.mileToKm(distance) : distance);
