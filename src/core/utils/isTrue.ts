/** A flag of a service, which writes it as a boolean, as "true" or as "True". */
export type Flag = boolean | string;

export const isTrue = (flag: unknown): boolean => String(flag).toLowerCase() === 'true';
