import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import type { IHeader } from './IHeader';
import { WithText } from './WithText';

/** The title above a screen; its text stands in the label inside it. */
export class Header extends WithText(BaseUIControl) implements IHeader {
  static {
    Classes.createClass(Header, 'core.ui.common.Header');
  }

  static readonly LABEL_ID = 'title';

  protected override getTextElements(): HTMLElement[] {
    return this.jq(Header.LABEL_ID).get();
  }
}
