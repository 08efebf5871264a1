import type { INotifyDataEditor } from '#core/notifies/INotifyEditor';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { List } from '#core/ui/common/List';
import { judgeWithChildren } from '#core/ui/common/more/judgeWithChildren';
import type { BaseNotifyEditor } from './BaseNotifyEditor';
import { describeCondition } from './describeNotify';
import type { INotifyPartEditor } from './INotifyEditor';
import { NotifyEditorFactory } from './NotifyEditorFactory';
import { nameLists } from './nameLists';
import { findKind, getNotifyIcon, whenPlacesAreNamed } from './notifyKinds';

/** What a rule waits for: its type, and the details that go with it. */
export class NotifyEditorControl extends BaseValidatable(BaseUIControl) implements INotifyPartEditor {
  static {
    Classes.createClass(NotifyEditorControl, 'core.ui.notifies.NotifyEditorControl');
  }

  protected override m_isValid = false;
  private readonly m_editorUIFactory = new NotifyEditorFactory();
  private m_dataModelEditor?: INotifyDataEditor;
  private m_editorUI: BaseNotifyEditor | null = null;

  override onCreated(): void {
    super.onCreated();
    const types = this.getTypeList();
    types.setRenderer((type, $row) => {
      $row.find('#icon').attr('class', getNotifyIcon(type));
      $row.find('#name').text(Strings.get('NOTIFY_TYPE_VIEW', type));
    });
    types.addCBSelectedItem(() => this.onTypeSelected());
    judgeWithChildren(this);
    nameLists(this);
  }

  /** Whether there is more to say than the type. */
  getHasUIEditor(): boolean {
    const editor = this.m_dataModelEditor!;
    return editor.getIsCreating() || this.m_editorUIFactory.getHasUIEditor(editor.getType());
  }

  getDataModelEditor(): INotifyDataEditor | undefined {
    return this.m_dataModelEditor;
  }

  /** The type of a rule that stands can't be changed any more. */
  setDataModelEditor(editor: INotifyDataEditor): void {
    this.m_dataModelEditor = editor;
    const types = this.getTypeList();
    types.setVisible(editor.getIsCreating());
    types.setDataProvider(editor.getIsCreating() ? getOfferedTypes() : [editor.getType()]);
    types.setSelectedItem(editor.getType());
    this.ui('conditionContainer')!.setVisible(!editor.getIsCreating());
    whenPlacesAreNamed(() => editor === this.m_dataModelEditor && this.showCondition(editor));
    this.createEditorUI();
  }

  fillDataModelEditor(): void {
    const editor = this.m_dataModelEditor!;
    editor.setType(this.getTypeList().getSelectedItem() ?? null);
    if (editor.getIsCreating()) {
      // An attempt that failed may have left what belongs to another type.
      editor.setSubType(NotifyTypes.SUB_TYPE_INC);
      editor.setValue(null);
      editor.setDuration(0);
    }
    this.m_editorUI?.fillDataModelEditor();
  }

  override doValidate(): boolean {
    if (this.getTypeList().getSelectedIndex() < 0) return false;
    return this.m_editorUI?.getIsValid() ?? true;
  }

  private showCondition(editor: INotifyDataEditor): void {
    this.jq('conditionIcon').attr('class', getNotifyIcon(editor.getType()));
    this.jq('condition').text(describeCondition(editor));
  }

  /** What the user has said stays as long as the type does. */
  private onTypeSelected(): void {
    if (this.m_editorUI?.getType() === this.getTypeList().getSelectedItem()) return;
    this.createEditorUI();
    // On a small phone it would begin where nobody sees it.
    this.jq('editorContainer')[0].scrollIntoView({ block: 'nearest' });
  }

  private createEditorUI(): void {
    this.m_editorUI?.remove();
    const type = this.getTypeList().getSelectedItem() ?? null;
    this.m_editorUI = this.m_editorUIFactory.createInstance({
      type,
      $placementContainer: this.jq('editorContainer'),
    });
    if (this.m_dataModelEditor) this.m_editorUI?.setDataModelEditor(this.m_dataModelEditor);
    this.validate();
  }

  private getTypeList(): List<number | null> {
    return this.ui<List<number | null>>('typeList')!;
  }
}

/** Without zones and places in his tariff, a user is offered none in rules either. */
const getOfferedTypes = (): number[] =>
  NotifyTypes.getSupportedTypes().filter((type) => findKind(type).getPlaces?.().getIsOffered() ?? true);

export type INotifyEditorControl = NotifyEditorControl;
