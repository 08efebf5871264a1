import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** The 17 letters and digits of a vehicle identification number. */
export class VinValidator extends PatternValidator {
  static {
    Classes.createClass(VinValidator, 'core.validators.VinValidator');
  }

  constructor(vin?: string) {
    super(/^[A-Za-z\d]{17}$/, vin);
  }
}
