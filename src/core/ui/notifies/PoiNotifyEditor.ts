import type { IPoiManager } from '#core/pois/IPoiManager';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { ObjectNotifyEditor } from './ObjectNotifyEditor';

export class PoiNotifyEditor extends ObjectNotifyEditor {
  static {
    Classes.createClass(PoiNotifyEditor, 'core.ui.notifies.PoiNotifyEditor');
  }

  protected readonly m_listId = 'poiListControl';

  protected getManager(): IPoiManager {
    return appDomain.app.getPoiManager!();
  }
}
