import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** Up to 64 letters and digits. */
export class ImeiValidator extends PatternValidator {
  static {
    Classes.createClass(ImeiValidator, 'core.validators.ImeiValidator');
  }

  constructor(imei?: string) {
    super(/^[A-Za-z\d]{1,64}$/, imei);
  }
}
