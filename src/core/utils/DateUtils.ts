import { Classes } from '#core/system/Classes';

interface TimeIntervalParts {
  milliseconds: number;
  seconds: number;
  minutes: number;
  hours: number;
  days: number;
  weeks: number;
}

/** Calendar days, and lengths of time taken apart. */
export class DateUtils {
  static {
    Classes.createClass(DateUtils, 'core.utils.DateUtils');
  }

  /** Milliseconds, not seconds, since 1970. */
  static dateToUnix(date: Date): number {
    return date.getTime();
  }

  /** Orders by the local calendar day; 0 for two times of one day. */
  static compareDates(a: Date, b: Date): number {
    return a.getFullYear() - b.getFullYear() || a.getMonth() - b.getMonth() || a.getDate() - b.getDate();
  }

  static timeIntervalFromParts(parts: Partial<TimeIntervalParts>): number {
    const { milliseconds = 0, seconds = 0, minutes = 0, hours = 0, days = 0, weeks = 0 } = parts;
    return milliseconds + 1000 * (seconds + 60 * (minutes + 60 * (hours + 24 * (days + 7 * weeks))));
  }

  static getTimeIntervalParts(milliseconds: number): TimeIntervalParts {
    const seconds = Math.floor(milliseconds / 1000);
    const minutes = Math.floor(seconds / 60);
    const hours = Math.floor(minutes / 60);
    const days = Math.floor(hours / 24);
    return {
      milliseconds: milliseconds % 1000,
      seconds: seconds % 60,
      minutes: minutes % 60,
      hours: hours % 24,
      days: days % 7,
      weeks: Math.floor(days / 7),
    };
  }
}
