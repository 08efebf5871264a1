import { Classes } from '#core/system/Classes';
import { Scroll } from '#core/ui/common/Scroll';

/** A group of controls that scrolls. */
export class Panel extends Scroll {
  static {
    Classes.createClass(Panel, 'core.ui.common.Panel');
  }

  override set$Dom($dom: JQuery): void {
    super.set$Dom($dom.addClass('halvern-Scroll'));
  }
}

export type IPanel = Panel;
