import { Classes } from '#core/system/Classes';
import type { IPanel } from './IPanel';
import { Scroll } from './Scroll';

/** A group of controls that scrolls. */
export class Panel extends Scroll implements IPanel {
  static {
    Classes.createClass(Panel, 'core.ui.common.Panel');
  }

  override set$Dom($dom: JQuery): void {
    super.set$Dom($dom.addClass('halvern-Scroll'));
  }
}
