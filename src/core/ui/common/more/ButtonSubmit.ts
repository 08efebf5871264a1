import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { WithText } from '#core/ui/common/WithText';

/** The button that sends a form. */
export class ButtonSubmit extends WithText(BaseUIControl) {
  static {
    Classes.createClass(ButtonSubmit, 'core.ui.common.ButtonSubmit');
  }
}

export type IButtonSubmit = ButtonSubmit;
