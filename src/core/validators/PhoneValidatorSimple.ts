import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

/** A telephone number of digits only. */
export class PhoneValidatorSimple extends BaseValidator<[phone?: string]> {
  static {
    Classes.createClass(PhoneValidatorSimple, 'core.validators.PhoneValidatorSimple');
  }

  constructor(
    private readonly m_minLength = 11,
    private readonly m_maxLength = 100,
  ) {
    super();
  }

  protected override accepts(phone = ''): boolean {
    const isNumber = /^\d+$/.test(phone);
    const isValid = isNumber && phone.length >= this.m_minLength && phone.length <= this.m_maxLength;
    this.m_errorCode = isValid ? 0 : 1;
    this.m_errorMessageId = undefined;
    if (!phone) this.m_errorMessageId = 'SIMPLE_PHONE_VALIDATOR_EMPTY';
    else if (!isValid) this.m_errorMessageId = 'SIMPLE_PHONE_VALIDATOR_NOT_NUMBERS';
    return isValid;
  }
}
