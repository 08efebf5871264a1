import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** The address of a wireless tag: eight hexadecimal digits. */
export class LumbraAddressValidator extends PatternValidator {
  static {
    Classes.createClass(LumbraAddressValidator, 'core.validators.LumbraAddressValidator');
  }

  constructor(address?: string) {
    super(/^[\dA-F]{8}$/i, address);
  }
}
