import { Classes } from '#core/system/Classes';
import { ListPage } from '#core/ui/common/more/ListPage';

/** The screen on which the user sees who was signed in to his account. */
export class AccessLogList extends ListPage {
  static {
    Classes.createClass(AccessLogList, 'core.ui.AccessLogList');
  }
}
