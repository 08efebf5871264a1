/** Whole minutes, as the user sets them; elsewhere rules are made with seconds. */
export const toMinutes = (seconds: number): number => Math.ceil(seconds / 60);
