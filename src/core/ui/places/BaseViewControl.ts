import { WatchHelper } from '#core/helpers/WatchHelper';
import type { IView } from '#core/layers/IView';
import { Classes } from '#core/system/Classes';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { IUIControl } from '#core/ui/common/IUIControl';
import type { IValidatable } from '#core/ui/common/IValidatable';
import { LateControl } from '#core/ui/common/more/LateControl';
import type { IEditor } from '#core/utils/IEditor';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';

/** A view whose record is edited on the map, by an editor of type `E`. */
export interface EditableView<R = unknown, E extends IEditor = IEditor>
  extends IView<R>,
    Pick<IUIControl, 'on' | 'off'>,
    Pick<IValidatable, 'getIsValid' | 'setIsValid'> {
  getDataModelEditor(isNew?: boolean): E;
}

/** Shows the record behind one view of the map, and edits it whenever the view is edited. */
export abstract class BaseViewControl<
  E extends IEditor,
  V extends EditableView<unknown, E>,
> extends BaseValidatable(LateControl) {
  static {
    Classes.createClass(BaseViewControl, 'core.ui.BaseViewControl');
  }

  protected m_view?: V;
  /** Only while the view is edited. */
  protected m_editor?: E;

  private readonly m_watches = {
    getIsEditing: () => void this.checkIsEditing(),
    getIsRemoved: () => this.onViewRemoved(),
    setIsEditingAvailable: () => this.doOnIsEditingAvailableChanged(),
  };
  private readonly m_onValidateView = () => void this.validate();
  private readonly m_onCommitting = () => this.onDataModelEditorCommitting();
  private readonly m_onCommitted = () => this.onDataModelEditorCommitted();
  private readonly m_onReleased = () => this.onDataModelEditorReleased();

  override onCreated(): void {
    super.onCreated();
    this.on(ValidatorEvent.VALIDATE, ({ target }) => {
      if (target !== this.m_$dom[0]) this.doValidateChild();
    });
  }

  override remove(): void {
    this.setView(undefined);
    super.remove();
  }

  getView(): V | undefined {
    return this.m_view;
  }

  setView(view: V | undefined): void {
    if (view === this.m_view) return;
    this.unbindView();
    this.m_view = view;
    if (view) this.bindView(view);
    if (view && !this.checkIsEditing()) this.doFillFromDataModel();
    this.validate();
  }

  /** Shows the record as it is. */
  protected abstract doFillFromDataModel(): void;
  protected abstract onBeginEditing(): void;
  protected abstract onEndEditing(): void;
  /** The last moment in which the editor can be given something to save. */
  protected onDataModelEditorCommitting(): void {}
  protected onDataModelEditorCommitted(): void {}
  protected doBindView(): void {}
  protected doUnBindView(): void {}
  protected doOnViewRemoved(): void {}
  protected doOnIsEditingAvailableChanged(): void {}
  /** The validity of a control in the panel has changed. */
  protected doValidateChild(): void {}

  protected fillFromDataModel(): void {
    this.doFillFromDataModel();
    this.validate();
  }

  private bindView(view: V): void {
    for (const [name, watcher] of Object.entries(this.m_watches))
      WatchHelper.addWatch<IView>(name as keyof typeof this.m_watches, view, watcher);
    view.on(ValidatorEvent.VALIDATE, this.m_onValidateView);
    this.doBindView();
  }

  private unbindView(): void {
    const view = this.m_view;
    if (!view) return;
    for (const [name, watcher] of Object.entries(this.m_watches))
      WatchHelper.removeWatch<IView>(name as keyof typeof this.m_watches, view, watcher);
    view.off(ValidatorEvent.VALIDATE, this.m_onValidateView);
    this.doUnBindView();
    if (this.m_editor) this.releaseEditor();
  }

  /** Takes the editor of a view that is edited. Its release tells when that is over. */
  private checkIsEditing(): boolean {
    const isEditing = this.m_view!.getIsEditing();
    if (!isEditing || this.m_editor) return isEditing;
    const editor = this.m_view!.getDataModelEditor();
    this.m_editor = editor;
    editor.on('committing', this.m_onCommitting);
    editor.on('committed', this.m_onCommitted);
    editor.on('released', this.m_onReleased);
    this.onBeginEditing();
    return true;
  }

  private releaseEditor(): void {
    this.m_editor!.off('committing', this.m_onCommitting);
    this.m_editor!.off('committed', this.m_onCommitted);
    this.m_editor!.off('released', this.m_onReleased);
    this.onEndEditing();
    this.m_editor = undefined;
  }

  private onDataModelEditorReleased(): void {
    this.releaseEditor();
    this.fillFromDataModel();
  }

  private onViewRemoved(): void {
    this.doOnViewRemoved();
    this.setView(undefined);
  }
}

export type IViewControl = BaseViewControl<IEditor, EditableView>;
