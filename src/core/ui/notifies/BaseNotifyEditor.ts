import type { INotifyDataEditor } from '#core/notifies/INotifyEditor';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { judgeWithChildren } from '#core/ui/common/more/judgeWithChildren';
import type { TextInput } from '#core/ui/common/TextInput';
import { IntValidator } from '#core/validators/IntValidator';
import type { INotifyEditor } from './INotifyEditor';
import { nameLists } from './nameLists';
import { toMinutes } from './toMinutes';

/** What rules of one type wait for, and for how many minutes it must last. */
export abstract class BaseNotifyEditor extends BaseValidatable(BaseUIControl) implements INotifyEditor {
  static {
    Classes.createClass(BaseNotifyEditor, 'core.ui.notifies.BaseNotifyEditor');
  }

  protected readonly m_minDuration: number = 1;
  protected m_type = 0;
  protected m_dataModelEditor?: INotifyDataEditor;

  override onCreated(): void {
    super.onCreated();
    this.getDurationInput().setValidator(new IntValidator(this.m_minDuration));
    judgeWithChildren(this);
    nameLists(this);
  }

  getType(): number {
    return this.m_type;
  }

  getDataModelEditor(): INotifyDataEditor | undefined {
    return this.m_dataModelEditor;
  }

  setDataModelEditor(editor: INotifyDataEditor): void {
    this.m_dataModelEditor = editor;
    this.doFill(editor);
    this.validate();
  }

  fillDataModelEditor(): void {
    this.doFillDataModelEditor(this.m_dataModelEditor!);
  }

  protected doFill(editor: INotifyDataEditor): void {
    this.getDurationInput().setText(toMinutes(editor.getDuration()));
  }

  protected doFillDataModelEditor(editor: INotifyDataEditor): void {
    const minutes = Number(this.getDurationInput().getText());
    // What was only looked at stays as it is.
    if (minutes !== toMinutes(editor.getDuration())) editor.setDuration(minutes * 60);
  }

  protected getDurationInput(): TextInput {
    return this.ui<TextInput>('durationValueInput')!;
  }
}
