import { Classes } from '#core/system/Classes';
import { BaseMessageControl } from './BaseMessageControl';

/** The vehicle's battery is low. */
export class LowBatteryMessageControl extends BaseMessageControl {
  static {
    Classes.createClass(LowBatteryMessageControl, 'core.ui.messages.LowBatteryMessageControl');
  }
}
