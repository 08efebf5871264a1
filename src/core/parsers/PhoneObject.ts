import { Classes } from '#core/system/Classes';

/** A telephone number by its parts, all of digits. */
export class PhoneObject {
  static {
    Classes.createClass(PhoneObject, 'core.parsers.PhoneObject');
  }

  constructor(
    public country = '',
    public code = '',
    public number = '',
    public ext = '',
  ) {}

  /** "7(495)1234567 89", or without brackets "74951234567 89". */
  toString(omitBracket = false): string {
    if (!this.number) return '';
    const code = omitBracket ? this.code : `(${this.code})`;
    return `${this.country}${code}${this.number}${this.ext && ` ${this.ext}`}`;
  }

  clone(): PhoneObject {
    return new PhoneObject(this.country, this.code, this.number, this.ext);
  }
}
