import { HVMath } from '#core/math/HVMath';
import { Strings } from '#core/resources/Strings';
import { getMeasurementId } from '#core/utils/measurement/getMeasurementId';
import { Types } from '#core/utils/measurement/Types';

/** Whether the user sees and types distances in miles. */
export const usesMiles = (): boolean => getMeasurementId() === Types.US;

export const getDistanceUnit = (): string => Strings.get(usesMiles() ? 'MILE' : 'KM');

/** The kilometres of a distance that the user has typed. */
export const toKm = (distance: number): number => (usesMiles() ? HVMath.mileToKm(distance) : distance);
