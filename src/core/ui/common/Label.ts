import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import type { ILabel } from './ILabel';
import { setOptions } from './optionSets';
import { WithText } from './WithText';

/** A text on the screen. */
export class Label extends WithText(BaseUIControl) implements ILabel {
  static {
    Classes.createClass(Label, 'core.ui.common.Label');
    setOptions(Label, { emptyLabel: { css: '' } });
  }
}
