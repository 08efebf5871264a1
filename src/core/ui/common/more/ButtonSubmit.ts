import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { setOptions } from '#core/ui/common/optionSets';
import { WithText } from '#core/ui/common/WithText';

/** The button that sends a form. */
export class ButtonSubmit extends WithText(BaseUIControl) {
  static {
    Classes.createClass(ButtonSubmit, 'core.ui.common.ButtonSubmit');
    setOptions(ButtonSubmit, { default: { css: 'halvern-Button' } });
  }
}

export type IButtonSubmit = ButtonSubmit;
