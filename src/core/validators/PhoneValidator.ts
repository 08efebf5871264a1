import { PhoneObject } from '#core/parsers/PhoneObject';
import { PhoneParser } from '#core/parsers/PhoneParser';
import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

/** A telephone number that can be taken apart, or has been. */
export class PhoneValidator extends BaseValidator {
  static {
    Classes.createClass(PhoneValidator, 'core.validators.PhoneValidator');
  }

  private readonly m_parser = new PhoneParser();

  constructor(phone?: PhoneObject | string) {
    super();
    if (phone) this.validate(phone);
  }

  override validate(phone: PhoneObject | string = ''): boolean {
    this.m_isValid = phone instanceof PhoneObject || this.m_parser.parse(phone) !== null;
    return super.validate();
  }
}
