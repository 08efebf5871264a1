import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** A number without a sign: so many digits, and any number of decimals after a point or a comma. */
export class NumberValidator extends PatternValidator {
  static {
    Classes.createClass(NumberValidator, 'core.validators.NumberValidator');
  }

  constructor(minLength = 1, maxLength = 64) {
    super(new RegExp(`^\\d{${minLength},${maxLength}}([.,]\\d+)?$`));
  }
}
