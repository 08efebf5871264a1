import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** Anything but blanks. */
export class TextValidator extends PatternValidator {
  static {
    Classes.createClass(TextValidator, 'core.validators.TextValidator');
  }

  constructor() {
    super(/\S/);
  }
}
