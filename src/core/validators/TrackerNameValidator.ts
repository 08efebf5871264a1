import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

/** The name that a user gives one of his vehicles. */
export class TrackerNameValidator extends BaseValidator<[name?: string]> {
  static {
    Classes.createClass(TrackerNameValidator, 'core.validators.TrackerNameValidator');
  }

  /** The first length that is too long. */
  static readonly MAX_TRACKER_NAME_LENGTH = 64;

  constructor(name?: string) {
    super();
    if (name) this.validate(name);
  }

  protected override accepts(name = ''): boolean {
    return name.length > 0 && name.length < TrackerNameValidator.MAX_TRACKER_NAME_LENGTH;
  }
}
