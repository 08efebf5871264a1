import { Classes } from '#core/system/Classes';
import { CallCentreMessageControl } from './CallCentreMessageControl';

/** The tracker does not work as it should. */
export class TelematicsMisfunctionMessageControl extends CallCentreMessageControl {
  static {
    Classes.createClass(
      TelematicsMisfunctionMessageControl,
      'core.ui.messages.TelematicsMisfunctionMessageControl',
    );
  }
}
