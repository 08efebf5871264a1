import { Classes } from '#core/system/Classes';

/** Tells that the validity of a content has changed. */
export class ValidatorEvent {
  static {
    Classes.createClass(ValidatorEvent, 'core.validators.events.ValidatorEvent');
  }

  static readonly VALIDATE = 'VALIDATE';

  readonly isValid: boolean;

  constructor({ isValid }: { isValid: boolean }) {
    this.isValid = isValid;
  }
}
