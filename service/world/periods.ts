import type { Trip } from './trips';

/** When the calendar period began that many periods ago, in seconds. */
type FindStart = (now: Date, ago: number) => number;

export const PERIODS = {
  MonthCalendar: (now, ago) => Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - ago) / 1000,
  WeekCalendar: (now, ago) => {
    const daysSinceMonday = (now.getUTCDay() + 6) % 7;
    const monday = now.getUTCDate() - daysSinceMonday - 7 * ago;
    return Date.UTC(now.getUTCFullYear(), now.getUTCMonth(), monday) / 1000;
  },
} satisfies Record<string, FindStart>;

interface Period {
  start: number;
  end: number;
  trips: Trip[];
}

/** The trips by calendar period: the newest comes first, the last is that of the first trip. */
export function splitByPeriod(trips: Trip[], findStart: FindStart, now: number): Period[] {
  const first = trips.reduce((earliest, { start }) => Math.min(earliest, start), Number.POSITIVE_INFINITY);
  const periods: Period[] = [];
  let end = findStart(new Date(now), -1);
  while (end > first) {
    const start = findStart(new Date(now), periods.length);
    periods.push({ start, end, trips: trips.filter((trip) => trip.start >= start && trip.start < end) });
    end = start;
  }
  return periods;
}
