import { Classes } from '#core/system/Classes';
import { CabinetControl as CoreCabinetControl } from '#core/ui/account/CabinetControl';

/** The account at a glance, in this product. */
export class CabinetControl extends CoreCabinetControl {
  static {
    Classes.createClass(CabinetControl, 'products.corvane.ui.CabinetControl');
  }
}
