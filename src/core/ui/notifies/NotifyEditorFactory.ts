import type { IFactory } from '#core/base/IFactory';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { BaseNotifyEditor } from './BaseNotifyEditor';
import { findKind } from './notifyKinds';

interface NotifyEditorOptions {
  type: number | null;
  /** Where the editor comes to stand. */
  $placementContainer: JQuery;
}

/** Makes what asks for the details of a rule's type. Some types have none. */
export class NotifyEditorFactory implements IFactory<NotifyEditorOptions, BaseNotifyEditor | null> {
  static {
    Classes.createClass(NotifyEditorFactory, 'core.ui.notifies.NotifyEditorFactory');
  }

  getHasUIEditor(type: number | null): boolean {
    return Boolean(findKind(type).Editor);
  }

  createInstance(options: NotifyEditorOptions): BaseNotifyEditor | null {
    const { Editor } = findKind(options.type);
    return Editor ? create(Editor, { ...options }) : null;
  }
}

export type INotifyEditorFactory = NotifyEditorFactory;
