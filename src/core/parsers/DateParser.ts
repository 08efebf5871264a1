import { Classes } from '#core/system/Classes';
import type { IParser } from './IParser';

/** The parts of a text before, between and after its first two separators. */
const split = (text: string): string[] | undefined =>
  /^([^/.-]*)[/.-]([^/.-]*)[/.-](.*)$/.exec(text)?.slice(1);

/** Reads a day, a month and a year in the order of a format such as "dd.MM.yyyy". */
export class DateParser implements IParser<Date> {
  static {
    Classes.createClass(DateParser, 'core.parsers.DateParser');
  }

  private m_result: Date | null = null;

  constructor(text?: string, format = '') {
    if (text) this.parse(text, format);
  }

  getResult(): Date | null {
    return this.m_result;
  }

  /** A day or month past the end carries over: 32 January is 1 February. */
  parse(text: string, format: string): Date | null {
    this.m_result = null;
    const values = split(text);
    const names = split(format);
    if (!values || !names) return null;
    const read = (name: string) => Number(values[names.indexOf(name)]);
    const [day, month, year] = [read('dd'), read('MM') - 1, read('yyyy')];
    if (day >= 0 && month >= 0 && year >= 0) this.m_result = new Date(year, month, day);
    return this.m_result;
  }
}
