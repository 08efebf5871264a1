import { PhoneObject } from '#core/parsers/PhoneObject';
import { PhoneParser } from '#core/parsers/PhoneParser';
import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

/** A telephone number that can be taken apart, or has been. */
export class PhoneValidator extends BaseValidator<[phone?: PhoneObject | string]> {
  static {
    Classes.createClass(PhoneValidator, 'core.validators.PhoneValidator');
  }

  private readonly m_parser = new PhoneParser();

  constructor(phone?: PhoneObject | string) {
    super();
    if (phone) this.validate(phone);
  }

  protected override accepts(phone: PhoneObject | string = ''): boolean {
    return phone instanceof PhoneObject || this.m_parser.parse(phone) !== null;
  }
}
