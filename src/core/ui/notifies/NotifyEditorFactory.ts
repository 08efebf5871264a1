import type { IFactory } from '#core/base/IFactory';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { BaseNotifyEditor } from './BaseNotifyEditor';
import { IdlingNotifyEditor } from './IdlingNotifyEditor';
import { PoiNotifyEditor } from './PoiNotifyEditor';
import { SpeedNotifyEditor } from './SpeedNotifyEditor';
import { ZoneNotifyEditor } from './ZoneNotifyEditor';

interface NotifyEditorOptions {
  type: number | null;
  /** Where the editor comes to stand. */
  $placementContainer: JQuery;
}

export interface INotifyEditorFactory extends IFactory<NotifyEditorOptions, BaseNotifyEditor | null> {
  getHasUIEditor(type: number | null): boolean;
}

const EDITORS = new Map<number | null, new () => BaseNotifyEditor>([
  [NotifyTypes.TYPE_SPEED, SpeedNotifyEditor],
  [NotifyTypes.TYPE_ZONE, ZoneNotifyEditor],
  [NotifyTypes.TYPE_POI, PoiNotifyEditor],
  [NotifyTypes.TYPE_IDLING, IdlingNotifyEditor],
]);

/** Makes what asks for the details of a rule's type. Some types have none. */
export class NotifyEditorFactory implements INotifyEditorFactory {
  static {
    Classes.createClass(NotifyEditorFactory, 'core.ui.notifies.NotifyEditorFactory');
  }

  getHasUIEditor(type: number | null): boolean {
    return EDITORS.has(type);
  }

  createInstance(options: NotifyEditorOptions): BaseNotifyEditor | null {
    const Editor = EDITORS.get(options.type);
    return Editor ? create(Editor, { ...options }) : null;
  }
}
