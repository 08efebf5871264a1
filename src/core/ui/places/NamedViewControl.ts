import type { Outcome } from '#core/base/Deferred';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import type { TextInput } from '#core/ui/common/TextInput';
import type { IEditor } from '#core/utils/IEditor';
import { NameValidator } from '#core/validators/NameValidator';
import { askToDelete } from './askToDelete';
import { BaseViewControl, type EditableView } from './BaseViewControl';

/** What the user has on his map: a zone or a place. */
export interface NamedRecord {
  getName(): string;
}

export interface NamedEditor extends IEditor {
  getName(): string;
  setName(name: string): void;
}

export type NamedView<R extends NamedRecord, E extends NamedEditor> = EditableView<R, E>;

/** Tells the name of a record on the map, and lets the user change or delete it. */
export abstract class NamedViewControl<R extends NamedRecord, E extends NamedEditor> extends BaseViewControl<
  E,
  NamedView<R, E>
> {
  static {
    Classes.createClass(NamedViewControl, 'core.ui.NamedViewControl');
  }

  private readonly m_onRename = () => this.fillFromDataModel();

  override onCreated(): void {
    super.onCreated();
    this.getNameInput().setValidator(new NameValidator());
    const handlers = {
      editButton: () => this.m_view?.getDataModelEditor(),
      commitButton: () => this.m_editor?.commit(),
      closeButton: () => this.m_editor && this.cancelEditing(this.m_editor),
      removeButton: () =>
        this.m_view && askToDelete(this.getTextId(), this.m_view, (record) => this.deleteRecord(record)),
      closeInfoButton: () => this.close(),
    };
    for (const [id, handler] of Object.entries(handlers)) this.ui(id)!.on('vclick', () => void handler());
  }

  /** The editor is valid when the name is, and what is drawn on the map. */
  override doValidate(): boolean {
    if (!this.m_editor) return true;
    const isValid = this.getNameInput().getIsValid() && this.m_view!.getIsValid();
    this.ui('commitButton')!.setDisabled(!isValid);
    return isValid;
  }

  /** "ZONE" or "POI", with which the ids of its texts begin. */
  protected abstract getTextId(): string;
  protected abstract deleteRecord(record: R): Outcome<[], RequestFailure>;

  protected cancelEditing(editor: E): void {
    editor.cancel();
  }

  protected override doBindView(): void {
    WatchHelper.addWatch('getName', this.m_view!.getDataModel(), this.m_onRename);
  }

  protected override doUnBindView(): void {
    WatchHelper.removeWatch('getName', this.m_view!.getDataModel(), this.m_onRename);
  }

  protected override doFillFromDataModel(): void {
    this.ui<Label>('nameLabel')!.setText(this.m_view!.getDataModel()!.getName());
    this.doOnIsEditingAvailableChanged();
  }

  protected override doOnIsEditingAvailableChanged(): void {
    this.ui('editButton')!.setVisible(this.m_view!.getIsEditingAvailable());
  }

  protected override onBeginEditing(): void {
    this.getNameInput().setText(this.m_editor!.getName());
    this.showEditor(true);
  }

  protected override onEndEditing(): void {
    this.setResting(false);
    this.showEditor(false);
  }

  protected override doValidateChild(): void {
    this.m_editor?.setName(this.getNameInput().getText());
  }

  protected override onDataModelEditorCommitting(): void {
    this.m_editor!.setName(this.getNameInput().getText());
    this.setResting(true);
  }

  protected override onDataModelEditorCommitted(): void {
    this.setResting(false);
  }

  private getNameInput(): TextInput {
    return this.ui<TextInput>('nameInput')!;
  }

  private close(): void {
    this.setVisible(false);
    this.m_view?.setIsSelected(false);
  }

  private showEditor(isShown: boolean): void {
    this.ui('infoContainer')!.setVisible(!isShown);
    this.ui('editorContainer')!.setVisible(isShown);
  }

  /** Nothing can be changed any more while it is saved. */
  private setResting(isResting: boolean): void {
    this.jq('editorContainer').prop('inert', isResting);
    // The button itself, too, so that it shows.
    this.jq('commitButton').prop('inert', isResting);
  }
}
