import { Classes } from '#core/system/Classes';
import { BaseMessageControl } from './BaseMessageControl';

/** The tracker runs on its own battery. */
export class PackRunMessageControl extends BaseMessageControl {
  static {
    Classes.createClass(PackRunMessageControl, 'core.ui.messages.PackRunMessageControl');
  }
}
