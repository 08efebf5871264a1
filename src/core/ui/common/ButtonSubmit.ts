import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import type { IButtonSubmit } from './IButtonSubmit';
import { WithText } from './WithText';

/** The button that sends a form. */
export class ButtonSubmit extends WithText(BaseUIControl) implements IButtonSubmit {
  static {
    Classes.createClass(ButtonSubmit, 'core.ui.common.ButtonSubmit');
  }
}
