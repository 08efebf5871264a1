import { Classes } from '#core/system/Classes';
import { CallCentreMessageControl } from './CallCentreMessageControl';

/** The tracker is off. */
export class TelematicsOffMessageControl extends CallCentreMessageControl {
  static {
    Classes.createClass(TelematicsOffMessageControl, 'core.ui.messages.TelematicsOffMessageControl');
  }
}
