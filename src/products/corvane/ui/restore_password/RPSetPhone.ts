import { Classes } from '#core/system/Classes';
import { RPSetPhone as CoreRPSetPhone } from '#core/ui/restore_password/RPSetPhone';

/** Where a key is sent to somebody's telephone, in this product. */
export class RPSetPhone extends CoreRPSetPhone {
  static {
    Classes.createClass(RPSetPhone, 'products.corvane.ui.restore_password.RPSetPhone');
  }
}

export type IRPSetPhone = RPSetPhone;
