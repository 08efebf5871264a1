import { consts } from '#core/consts/constants';
import { Classes } from '#core/system/Classes';
import type { IParser } from './IParser';
import { PhoneObject } from './PhoneObject';

const RUSSIA = 7;

/** Takes a telephone number apart: 7(495)1234567 and, behind a blank, an extension. */
export class PhoneParser implements IParser<PhoneObject> {
  static {
    Classes.createClass(PhoneParser, 'core.parsers.PhoneParser');
  }

  private m_result: PhoneObject | null = null;

  constructor(text?: string) {
    if (text) this.parse(text);
  }

  getResult(): PhoneObject | null {
    return this.m_result;
  }

  parse(text: string): PhoneObject | null {
    if (typeof text !== 'string') throw new Error('PhoneParser parse: _phone must be string');
    this.m_result = null;
    return Number(consts.PHONE_COUNTRY_ID)
      ? this.parseWithConstCountryId(text)
      : this.parseWithDynamicCountryId(text);
  }

  /** Takes only numbers of the configured country; for them the brackets may be missing. */
  parseWithConstCountryId(text: string): PhoneObject | null {
    const country = Number(consts.PHONE_COUNTRY_ID);
    const found =
      new RegExp(`^${country}\\((\\d{3,5})\\)(\\d{5,7})\\s*(\\d{0,5})$`).exec(text) ??
      new RegExp(`^${country}(\\d{3})(\\d{7})\\s*(\\d{0,5})$`).exec(text);
    if (!found) return null;
    const [, code, number, ext] = found;
    if (country === RUSSIA && code.length + number.length !== 10) return null;
    this.m_result = new PhoneObject(String(country), code, number, ext);
    return this.m_result;
  }

  parseWithDynamicCountryId(text: string): PhoneObject | null {
    const found = /^(\d{1,3})\((\d{1,5})\)(\d{4,7})\s*(\d{0,5})$/.exec(text);
    if (!found) return null;
    const [, country, code, number, ext] = found;
    this.m_result = new PhoneObject(country, code, number, ext);
    return this.m_result;
  }
}
