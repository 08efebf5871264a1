import { now } from '#platform/clock';

/** When a calendar day begins, on this phone, or one so many days later. */
export const beginOfDay = (date: Date, later = 0): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + later);

export const beginOfMonth = (date: Date, later = 0): Date =>
  new Date(date.getFullYear(), date.getMonth() + later);

/** The same day and time so many months before. */
export function monthsAgo(months: number): Date {
  const date = new Date(now());
  date.setMonth(date.getMonth() - months);
  return date;
}

/** In minutes, positive east of Greenwich. In summer it may be another than in winter. */
export const getTimeZone = (date = new Date(now())): number => -date.getTimezoneOffset();
