import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import { setOptions } from './optionSets';
import { WithText } from './WithText';

/** A text on the screen. */
export class Label extends WithText(BaseUIControl) {
  static {
    Classes.createClass(Label, 'core.ui.common.Label');
    setOptions(Label, { emptyLabel: { css: '' } });
  }
}

export type ILabel = Label;
