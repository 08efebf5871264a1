import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import { WithText } from './WithText';

/** The title above a screen; its text stands in the label inside it. */
export class Header extends WithText(BaseUIControl) {
  static {
    Classes.createClass(Header, 'core.ui.common.Header');
  }

  static readonly LABEL_ID = 'title';

  protected override getTextElements(): HTMLElement[] {
    return this.jq(Header.LABEL_ID).get();
  }
}

export type IHeader = Header;
