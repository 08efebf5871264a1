import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

/** A telephone number of digits only. */
export class PhoneValidatorSimple extends BaseValidator {
  static {
    Classes.createClass(PhoneValidatorSimple, 'core.validators.PhoneValidatorSimple');
  }

  constructor(
    private readonly m_minLength = 11,
    private readonly m_maxLength = 100,
  ) {
    super();
  }

  override validate(phone = ''): boolean {
    const isNumber = /^\d+$/.test(phone);
    this.m_isValid = isNumber && phone.length >= this.m_minLength && phone.length <= this.m_maxLength;
    this.m_errorCode = this.m_isValid ? 0 : 1;
    this.m_errorMessageId = undefined;
    if (!phone) this.m_errorMessageId = 'SIMPLE_PHONE_VALIDATOR_EMPTY';
    else if (!this.m_isValid) this.m_errorMessageId = 'SIMPLE_PHONE_VALIDATOR_NOT_NUMBERS';
    return super.validate();
  }
}
