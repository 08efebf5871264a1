import type { INotifyDataEditor } from '#core/notifies/INotifyEditor';
import type { IUIControl } from '#core/ui/common/IUIControl';
import type { IValidatable } from '#core/ui/common/IValidatable';

/** Says one part of a rule. Its holder has it write into the rule's editor before that is saved. */
export interface INotifyPartEditor extends IUIControl, IValidatable {
  getDataModelEditor(): INotifyDataEditor | undefined;
  setDataModelEditor(editor: INotifyDataEditor): void;
  fillDataModelEditor(): void;
}

/** Says what rules of one type wait for. */
export interface INotifyEditor extends INotifyPartEditor {
  getType(): number;
}
