import type { INotifyDataEditor } from '#core/notifies/INotifyEditor';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { List } from '#core/ui/common/List';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { BaseNotifyEditor } from './BaseNotifyEditor';

const SIDES = [NotifyTypes.SUB_TYPE_INC, NotifyTypes.SUB_TYPE_DEC];

/**
 * Rules that wait for one of two things: above or below a value, coming or leaving. The server lets neither that nor
 * the value be changed once the rule stands; then only the minutes are left to say.
 */
export abstract class SidedNotifyEditor extends BaseNotifyEditor {
  static {
    Classes.createClass(SidedNotifyEditor, 'core.ui.notifies.SidedNotifyEditor');
  }

  override onCreated(): void {
    super.onCreated();
    const sides = this.getSideList();
    const write = (side: number) => Strings.get(`NOTIFY_ST_LABEL_${this.m_type}_${side}`);
    sides.setRenderer((side, $row) => void $row.find('#name').text(write(side)));
    sides.setDataProvider(SIDES);
    // The title below it is that of the value.
    sides.findJQ('[role=listbox]').attr('aria-label', SIDES.map(write).join(' / '));
    sides.addCBSelectedItem(() => this.validate());
    this.getDurationCheckBox().on('change', () => {
      this.invalidateDuration();
      this.validate();
    });
  }

  override doValidate(): boolean {
    const isSaved = this.m_dataModelEditor?.getIsCreating() === false;
    const isSaid = isSaved || (this.getSideList().getSelectedIndex() >= 0 && this.isValueValid());
    return isSaid && (!this.getDurationCheckBox().getSelected() || this.getDurationInput().getIsValid());
  }

  protected abstract fillValue(value: string | null): void;
  protected abstract isValueValid(): boolean;
  protected abstract readValue(): string;

  protected override doFill(editor: INotifyDataEditor): void {
    super.doFill(editor);
    this.ui('conditionFields')!.setVisible(editor.getIsCreating());
    this.getSideList().setSelectedItem(editor.getSubType());
    // Of another type it would mean something else.
    this.fillValue(editor.getType() === this.m_type ? editor.getValue() : null);
    this.getDurationCheckBox().setSelected(editor.getDuration() > 0);
    this.invalidateDuration();
  }

  protected override doFillDataModelEditor(editor: INotifyDataEditor): void {
    super.doFillDataModelEditor(editor);
    if (!this.getDurationCheckBox().getSelected()) editor.setDuration(0);
    if (!editor.getIsCreating()) return;
    editor.setSubType(this.getSideList().getSelectedItem()!);
    editor.setValue(this.readValue());
  }

  private invalidateDuration(): void {
    this.ui('durationValueContainer')!.setVisible(this.getDurationCheckBox().getSelected());
  }

  private getSideList(): List<number> {
    return this.ui<List<number>>('subTypeList')!;
  }

  private getDurationCheckBox(): Checkbox {
    return this.ui<Checkbox>('durationCheckBox')!;
  }
}
