import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** Letters, digits and signs of punctuation, the caret and blanks excepted. */
export class IdValidator extends PatternValidator {
  static {
    Classes.createClass(IdValidator, 'core.validators.IdValidator');
  }

  constructor(value?: string) {
    super(/^[!-\]_-~]+$/, value);
  }
}
