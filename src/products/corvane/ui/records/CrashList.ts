import { Classes } from '#core/system/Classes';
import { ListPage } from '#core/ui/common/more/ListPage';

/** The screen with the crashes of all the driver's vehicles. */
export class CrashList extends ListPage {
  static {
    Classes.createClass(CrashList, 'products.corvane.ui.CrashList');
  }
}
