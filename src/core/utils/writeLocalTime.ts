const MINUTE = 60_000;

/** As a browser's field for a time writes it: YYYY-MM-DDTHH:MM, by the clock of the phone. */
export const writeLocalTime = (date: Date): string =>
  new Date(date.getTime() - date.getTimezoneOffset() * MINUTE).toISOString().slice(0, 16);
