import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** Six or more letters, digits and signs of punctuation, the caret and blanks excepted. */
export class LoginValidator extends PatternValidator {
  static {
    Classes.createClass(LoginValidator, 'core.validators.LoginValidator');
  }

  constructor(login?: string) {
    super(/^[!-\]_-~]{6,}$/, login);
  }
}
