/** How far a drawn shape is usable. */
export const Validity = { INVALID: 0, PARTIALLY_VALID: 1, VALID: 2 } as const;

export type Validity = (typeof Validity)[keyof typeof Validity];
