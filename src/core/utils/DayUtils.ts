import { Classes } from '#core/system/Classes';

export interface Day {
  readonly id: string;
  /** The id of the day's name among the texts. */
  readonly nameId: string;
  readonly flag: number;
}

/** The days of the week. A set of them travels as one number, the sum of their flags. */
export class DayUtils {
  static {
    Classes.createClass(DayUtils, 'core.utils.DayUtils');
  }

  static readonly DAYS: readonly Day[] = [
    { id: 'Monday', nameId: 'MONDAY', flag: 0x1 },
    { id: 'Tuesday', nameId: 'TUESDAY', flag: 0x2 },
    { id: 'Wednesday', nameId: 'WEDNESDAY', flag: 0x4 },
    { id: 'Thursday', nameId: 'THURSDAY', flag: 0x8 },
    { id: 'Friday', nameId: 'FRIDAY', flag: 0x10 },
    { id: 'Saturday', nameId: 'SATURDAY', flag: 0x20 },
    { id: 'Sunday', nameId: 'SUNDAY', flag: 0x40 },
  ];

  /** The days of a number or its text, Monday first; null when it names none. */
  static parseFromFlags(value: number | string): Day[] | null {
    const flags = Number.parseInt(String(value), 10);
    return flags ? DayUtils.DAYS.filter((day) => day.flag & flags) : null;
  }

  static toFlags(days: readonly Day[]): number {
    return days.reduce((flags, day) => flags | day.flag, 0);
  }
}
