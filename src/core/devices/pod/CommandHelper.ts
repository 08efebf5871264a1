import { Classes } from '#core/system/Classes';

/** The R7 counts its seconds from here, in the phone's time zone. */
const getEpoch = (): number => new Date(2000, 0, 1).getTime();

/** Numbers, times and texts as the R7's frames carry them. */
export class CommandHelper {
  static {
    Classes.createClass(CommandHelper, 'core.devices.pod.CommandHelper');
  }

  static dateToData(date: Date): number[] {
    return CommandHelper.toLittleEndian(Math.floor((date.getTime() - getEpoch()) / 1000), 4);
  }

  static dataToDate(bytes: readonly number[]): Date {
    return new Date(getEpoch() + CommandHelper.fromLittleEndian(bytes) * 1000);
  }

  static arrayToHexStr(bytes: Iterable<number>, delimiter = ''): string {
    return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(delimiter);
  }

  /** The bytes of a whole number, the lowest first: as many as it needs, and no fewer than `size`. */
  static toLittleEndian(value: number, size: number): number[] {
    const bytes: number[] = [];
    for (let rest = value; rest > 0; rest = Math.floor(rest / 256)) bytes.push(rest % 256);
    while (bytes.length < size) bytes.push(0);
    return bytes;
  }

  /** Up to four bytes as a number; the highest bit of the fourth is its sign. */
  static fromLittleEndian([first = 0, second = 0, third = 0, fourth = 0]: readonly number[]): number {
    return first | (second << 8) | (third << 16) | (fourth << 24);
  }
}
