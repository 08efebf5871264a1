/** Whole seconds since 1970, as the services count time. */
export const toSeconds = (time: Date | number): number => Math.floor(Number(time) / 1000);
