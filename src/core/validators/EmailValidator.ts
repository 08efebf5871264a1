import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

const ADDRESS = /^[A-Za-z\d][\w.+-]*@[A-Za-z\d][\w.-]*\.[A-Za-z]{2,}$/;

/** One e-mail address. */
export class EmailValidator extends PatternValidator {
  static {
    Classes.createClass(EmailValidator, 'core.validators.EmailValidator');
  }

  /** No mail server takes a longer address. */
  static readonly MAX_LENGTH = 254;

  constructor(email?: string, allowEmpty = false) {
    super(allowEmpty ? new RegExp(`^$|${ADDRESS.source}`) : ADDRESS, email);
  }

  protected override accepts(email = ''): boolean {
    return email.length <= EmailValidator.MAX_LENGTH && super.accepts(email);
  }
}
