import type { IEditor } from '#core/utils/IEditor';
import type { Fields } from '#core/utils/WithFields';
import type { INotify, NotifyFields } from './INotify';

/** The edited copy of a rule. Each edit has its own. */
export interface INotifyEditor extends IEditor, Fields<NotifyFields, 'set'> {
  getDataModel(): INotify;
  /** Whether it makes a new rule. Of one that stands, type, side, value and sensor can't be changed any more. */
  getIsCreating(): boolean;
  /** Whether a rule of this type can be kept to some days and hours. */
  getDayTimeAvailable(): boolean;
  /** What the notice says when the user gives it no words. */
  getDefaultMessage(): string;
  setDefaultMessage(editor: INotifyEditor): void;
}

/** Its name beside the screen's own `INotifyEditor`. */
export type INotifyDataEditor = INotifyEditor;
