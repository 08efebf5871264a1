import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { INotifyEditor } from '#core/notifies/INotifyEditor';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import { tellReason } from '#core/ui/common/tellFailure';
import { askUser } from '#core/ui/common/tellUser';
import type { NotifyDeliveryEditorControl } from '#core/ui/notifies/NotifyDeliveryEditorControl';
import type { NotifyEditorControl } from '#core/ui/notifies/NotifyEditorControl';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';

/** The screen on which the user makes a rule, changes or deletes it. */
export class NotifyDetails extends EditorPage {
  static {
    Classes.createClass(NotifyDetails, 'products.corvane.ui.NotifyDetails');
  }

  /** There is only one server to know of a rule. */
  protected override readonly m_spreadingTime = 0;
  private m_editor?: INotifyEditor;

  override onCreated(): void {
    super.onCreated();
    this.on(ValidatorEvent.VALIDATE, () => this.invalidateSaveButton());
    this.ui('removeButton')!.on('vclick', () => this.onRemoveButtonClick());
  }

  /** Whoever opens the page hands the editor over first. What is said in it stays until the next one comes. */
  setEditor(editor: INotifyEditor): void {
    const isNew = editor.getIsCreating();
    this.m_editor = editor;
    this.ui<Label>('header')!.setText(Strings.get(isNew ? 'NOTIFY_CREATING' : 'NOTIFY_EDITING'));
    this.ui('removeButton')!.setVisible(!isNew);
    for (const part of this.getParts()) part.setDataModelEditor(editor);
    this.findJQ('[aria-invalid]').attr('aria-invalid', 'false');
    this.invalidateSaveButton();
  }

  protected override getTopic(move: PageMove): unknown {
    return this.m_editor ?? (this.isReturn(move) && this.m_wait.getIsOn());
  }

  /** Whoever has no connection need not look for the fault in what he wrote. */
  protected override tellFailed(failure: RequestFailure): void {
    tellReason(failure, this);
  }

  protected override onSaveButtonClick(): void {
    for (const part of this.getParts()) part.fillDataModelEditor();
    this.finish(this.m_editor!.commit());
  }

  private onRemoveButtonClick(): void {
    const rule = this.m_editor!.getDataModel();
    askUser('NOTIFY_DELETE_MESSAGE', 'CONFIRM').done(() => this.finish(rule.getManager().deleteNotify(rule)));
  }

  /** The way forward doesn't lead back to an editor that is done with. By then, another rule may be open. */
  private finish(save: Outcome): void {
    const editor = this.m_editor;
    save.done(() => {
      if (editor === this.m_editor) this.m_editor = undefined;
    });
    this.returnAfter(save);
  }

  private invalidateSaveButton(): void {
    this.ui('saveButton')!.setDisabled(!this.getParts().every((part) => part.getIsValid()));
  }

  /** In the order in which they have to write: the words of a notice follow from what the rule waits for. */
  private getParts(): [NotifyEditorControl, NotifyDeliveryEditorControl] {
    return [
      this.ui<NotifyEditorControl>('notifyEditorControl')!,
      this.ui<NotifyDeliveryEditorControl>('notifyDeliveryEditorControl')!,
    ];
  }
}

export type INotifyDetails = NotifyDetails;
