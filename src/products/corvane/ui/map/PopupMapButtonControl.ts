import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** The two routes that the map can show: the present one, and one of the past. The map page does the rest. */
export class PopupMapButtonControl extends BaseUIControl {
  static {
    Classes.createClass(PopupMapButtonControl, 'products.corvane.ui.PopupMapButtonControl');
  }
}

export type IPopupMapButtonControl = PopupMapButtonControl;
