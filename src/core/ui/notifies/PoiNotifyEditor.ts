import { Classes } from '#core/system/Classes';
import { ObjectNotifyEditor } from './ObjectNotifyEditor';

export class PoiNotifyEditor extends ObjectNotifyEditor {
  static {
    Classes.createClass(PoiNotifyEditor, 'core.ui.notifies.PoiNotifyEditor');
  }

  protected readonly m_listId = 'poiListControl';
}
