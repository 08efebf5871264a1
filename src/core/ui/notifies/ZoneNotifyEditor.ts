import { Classes } from '#core/system/Classes';
import { ObjectNotifyEditor } from './ObjectNotifyEditor';

export class ZoneNotifyEditor extends ObjectNotifyEditor {
  static {
    Classes.createClass(ZoneNotifyEditor, 'core.ui.notifies.ZoneNotifyEditor');
  }

  protected readonly m_listId = 'zoneListControl';
}
