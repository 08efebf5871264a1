import { Classes } from '#core/system/Classes';
import { CallCentreMessageControl } from './CallCentreMessageControl';

/** The vehicle has had an accident. */
export class CrashMessageControl extends CallCentreMessageControl {
  static {
    Classes.createClass(CrashMessageControl, 'core.ui.messages.CrashMessageControl');
  }
}
