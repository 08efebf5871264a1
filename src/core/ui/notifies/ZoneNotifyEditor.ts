import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { ObjectNotifyEditor } from './ObjectNotifyEditor';

export class ZoneNotifyEditor extends ObjectNotifyEditor {
  static {
    Classes.createClass(ZoneNotifyEditor, 'core.ui.notifies.ZoneNotifyEditor');
  }

  protected readonly m_listId = 'zoneListControl';

  protected getManager(): IZoneManager {
    return appDomain.app.getZoneManager!();
  }
}
