import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

const ADDRESS = '[A-Za-z\\d][\\w.+-]*@[A-Za-z\\d][\\w.-]*\\.[A-Za-z]{2,8}';
const LIST = `^\\s*${ADDRESS}(,\\s*${ADDRESS})*\\s*$`;

/** E-mail addresses, with a comma between them. */
export class EmailsValidator extends PatternValidator {
  static {
    Classes.createClass(EmailsValidator, 'core.validators.EmailsValidator');
  }

  constructor(emails?: string, allowEmpty = false) {
    super(new RegExp(allowEmpty ? `^$|${LIST}` : LIST), emails);
  }
}
