import { getMeasurementId } from './getMeasurementId';
import { Types } from './Types';

/** Whether the user sees and types distances in miles. */
export const usesMiles = (): boolean => getMeasurementId() === Types.US;
