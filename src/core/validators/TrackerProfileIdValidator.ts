import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** Up to 64 digits. */
export class TrackerProfileIdValidator extends PatternValidator {
  static {
    Classes.createClass(TrackerProfileIdValidator, 'core.validators.TrackerProfileIdValidator');
  }

  constructor(profileId?: string) {
    super(/^\d{1,64}$/, profileId);
  }
}
