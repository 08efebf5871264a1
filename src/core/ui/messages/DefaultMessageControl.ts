import { Classes } from '#core/system/Classes';
import { BaseMessageControl } from './BaseMessageControl';

/** A message of any kind. */
export class DefaultMessageControl extends BaseMessageControl {
  static {
    Classes.createClass(DefaultMessageControl, 'core.ui.messages.DefaultMessageControl');
  }
}
