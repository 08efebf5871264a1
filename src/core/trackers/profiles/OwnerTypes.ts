const COMPANY = '1';
const PRIVATE = '2';

/** Who owns a vehicle. */
export const OwnerTypes = { COMPANY, PRIVATE, ARRAY: [COMPANY, PRIVATE], DEFAULT: PRIVATE } as const;

export type OwnerType = (typeof OwnerTypes.ARRAY)[number];
