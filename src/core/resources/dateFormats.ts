import { DateUtils } from '#core/utils/DateUtils';
import { Strings } from './Strings';
import { fill } from './templates';

const twoDigits = (value: number): string => String(value).padStart(2, '0');

const getFields = (date: Date) => ({
  day: twoDigits(date.getDate()),
  month: twoDigits(date.getMonth() + 1),
  year: twoDigits(date.getFullYear() % 100),
  fullYear: date.getFullYear(),
  hours: twoDigits(date.getHours()),
  minutes: twoDigits(date.getMinutes()),
  seconds: twoDigits(date.getSeconds()),
});

/** A format for dates; it says "No" for a time that was never set, or that is none. */
export const dateFormat =
  (templateId: string) =>
  (date?: Date | null): string =>
    date && !Number.isNaN(date.getTime()) ? fill(templateId, getFields(date)) : Strings.get('NO');

/** The start with its date, and the time of day of the end. */
export function formatPeriod(start: Date, end: Date): string {
  const from = getFields(start);
  const to = getFields(end);
  return fill('ROUTE_REQUEST_INFO_TEMPLATE', {
    ...from,
    hoursFrom: from.hours,
    minutesFrom: from.minutes,
    hoursTo: to.hours,
    minutesTo: to.minutes,
  });
}

export function formatPickerDate(milliseconds: number): string {
  const date = new Date(milliseconds);
  return fill('DATE_PICKER_DATE_TEMPLATE', {
    weekDay: Strings.get<readonly string[]>('WEEK_DAYS')[(date.getDay() + 6) % 7],
    monthDay: date.getDate(),
    month: Strings.get<readonly string[]>('MONTHS')[date.getMonth()],
  });
}

/** A format for minutes of the day; a template may call them the start of a period. */
export const timeOfDayFormat =
  (templateId: string) =>
  (minutesOfDay: number): string => {
    const hours = twoDigits(Math.floor(minutesOfDay / 60));
    const minutes = twoDigits(minutesOfDay % 60);
    return fill(templateId, { hours, minutes, hoursFrom: hours, minutesFrom: minutes });
  };

/** Fills the template of the largest unit that the duration reaches. Nothing lasts less than no time. */
function formatInterval(milliseconds: number, suffix: '' | '_WITHOUTSEC'): string {
  if (!Number.isFinite(milliseconds)) return Strings.get('NO_DATA');
  const { seconds, minutes, hours, days, weeks } = DateUtils.getTimeIntervalParts(Math.max(milliseconds, 0));
  const values = { secs: seconds, mins: minutes, hours, days: 7 * weeks + days };
  if (values.days) return fill(`INTERVAL_TEMPLATE_DAYS${suffix}`, values);
  if (hours) return fill(`INTERVAL_TEMPLATE_HOURS${suffix}`, values);
  return fill(minutes ? `INTERVAL_TEMPLATE_MINUTES${suffix}` : 'INTERVAL_TEMPLATE_SEC', values);
}

/** A duration to the second. */
export const formatDuration = (milliseconds?: number | null): string => formatInterval(milliseconds ?? 0, '');

/** A duration to the minute; a shorter one in seconds. */
export const formatMinutes = (minutes: number): string =>
  formatInterval(1000 * Math.round(minutes * 60), '_WITHOUTSEC');
