/** In the application a business trip has the type 1 and a private one 0. The service has it the other way round. */

export const readTripType = (sent: string | number = 1): number => (Number(sent) ? 0 : 1);

export const writeTripType = (isBusiness: boolean): string => (isBusiness ? '0' : '1');
