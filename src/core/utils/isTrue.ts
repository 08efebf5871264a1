/** A flag of a service, which writes it as a boolean, as "true", as "True" or as 1. */
export type Flag = boolean | string | number;

export const isTrue = (flag: unknown): boolean => flag === 1 || String(flag).toLowerCase() === 'true';
