import { Geographic, type GeoOptions } from '#core/geo/GeoObject';
import { IGeoObject } from '#core/geo/IGeoObject';
import { type Watched, WatchHelper } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl, ControlOptions } from '#core/ui/common/BaseUIControl';
import type { CommitResult, IEditor } from '#core/utils/IEditor';
import type { Editable, IView } from './IView';

/**
 * Makes a control a view on the map. It stands where its record does, or where the record's open editor has
 * put it.
 */
// biome-ignore lint/suspicious/noExplicitAny: the language asks for it in a class that extends any other
export function BaseView<B extends new (...args: any[]) => BaseUIControl>(Base: B) {
  abstract class View extends Geographic(Base) implements IView {
    static {
      Classes.createClass(View);
    }

    protected m_dataModel?: object;
    protected m_dataModelEditor?: IEditor;
    protected m_isEditing = false;
    protected m_isEditingAvailable = true;
    protected m_lastCommitResult?: CommitResult;
    protected m_isSelected = false;

    /** The getters of the record that the view shows: it is drawn anew when one of them answers something else. */
    protected readonly m_shown: readonly string[] = [];

    private readonly m_updateInfo = () => this.updateInfo();
    private readonly m_followModel = () => {
      if (!this.m_dataModelEditor) this.copyPos(this.m_dataModel);
    };
    private readonly m_followEditor = () => this.copyPos(this.m_dataModelEditor);

    override construct(options: ControlOptions & GeoOptions = {}): void {
      this.initPos(options);
      super.construct(options);
      if (this.m_dataModel) this.bindDataModel();
    }

    abstract invalidatePos(): void;
    abstract draw(): void;

    setId(id: string): void {
      this.m_id = id;
    }

    getIsEditing(): boolean {
      return this.m_isEditing;
    }

    getIsEditingAvailable(): boolean {
      return this.m_isEditingAvailable;
    }

    setIsEditingAvailable(available: boolean): void {
      this.m_isEditingAvailable = available;
    }

    getLastCommitResult(): CommitResult | undefined {
      return this.m_lastCommitResult;
    }

    // Called by the view alone; whoever wants to know watches the getters.

    __setIsEditing(isEditing: boolean): void {
      this.m_isEditing = isEditing;
      this.doInvalidateEditing();
    }

    __setLastCommitResult(result: CommitResult | undefined): void {
      this.m_lastCommitResult = result;
    }

    __setIsRemoved(isRemoved: boolean): void {
      this.m_isRemoved = isRemoved;
    }

    getIsSelected(): boolean {
      return this.m_isSelected;
    }

    setIsSelected(selected: boolean): void {
      if (selected === this.m_isSelected) return;
      this.m_isSelected = selected;
      this.invalidateSelected();
      this.trigger('selected', [selected]);
    }

    getDataModel(): object | undefined {
      return this.m_dataModel;
    }

    setDataModel(model: object | undefined): void {
      const previous = this.unbindDataModel();
      this.m_dataModel = model;
      this.bindDataModel(previous);
    }

    getDataModelEditor(isNew = false): IEditor {
      if (this.m_dataModelEditor) return this.m_dataModelEditor;
      const editor = (this.m_dataModel as Editable).createEditor();
      editor.setIsNew(isNew);
      editor.on('committing', () => this.onDataModelEditorCommitting());
      editor.on<CommitResult>('committed', (_event, result) => this.__setLastCommitResult(result));
      editor.on('released', () => this.onDataModelEditorReleased());
      this.m_dataModelEditor = editor;
      follow(editor, this.m_followEditor);
      this.__setIsEditing(true);
      this.__setLastCommitResult(undefined);
      this.trigger('beginEditing');
      return editor;
    }

    override remove(): void {
      // An edit ends with its view, and takes what it has drawn along.
      this.m_dataModelEditor?.cancel();
      this.unbindDataModel();
      super.remove();
      this.__setIsRemoved(true);
    }

    /** Whoever styles the view finds out by its attribute. A mark tells a screen reader that more is said elsewhere. */
    protected invalidateSelected(): void {
      const isSelected = String(this.m_isSelected);
      this.m_$dom.attr('data-selected', isSelected);
      this.m_$dom.find('[aria-expanded]').addBack('[aria-expanded]').attr('aria-expanded', isSelected);
      this.doInvalidateSelected();
    }

    protected updateInfo(): void {}
    protected doSetDataModel(_previous: object | undefined): void {}
    protected doInvalidateSelected(): void {}
    protected doInvalidateEditing(): void {}
    protected onDataModelEditorCommitting(): void {}

    private onDataModelEditorReleased(): void {
      const editor = this.m_dataModelEditor;
      if (!editor) return;
      this.m_dataModelEditor = undefined;
      if (unfollow(editor, this.m_followEditor)) this.m_followModel();
      this.__setIsEditing(false);
      this.trigger('endEditing');
    }

    private bindDataModel(previous?: object): void {
      follow(this.m_dataModel, this.m_followModel);
      for (const name of this.m_shown)
        WatchHelper.addWatch(name as Watched<object>, this.m_dataModel, this.m_updateInfo);
      this.doSetDataModel(previous);
    }

    private unbindDataModel(): object | undefined {
      unfollow(this.m_dataModel, this.m_followModel);
      for (const name of this.m_shown)
        WatchHelper.removeWatch(name as Watched<object>, this.m_dataModel, this.m_updateInfo);
      return this.m_dataModel;
    }

    private copyPos(object: unknown): void {
      if (!Classes.is(object, IGeoObject)) return;
      this.setPos(object.getPos()?.clone() ?? null);
      this.invalidatePos();
    }
  }
  return View;
}

/** Goes where an object is, now and at each of its moves; not every object has a place. */
function follow(object: unknown, move: () => void): void {
  if (!Classes.is(object, IGeoObject)) return;
  WatchHelper.addWatch('setPos', object, move);
  move();
}

function unfollow(object: unknown, move: () => void): boolean {
  if (!Classes.is(object, IGeoObject)) return false;
  WatchHelper.removeWatch('setPos', object, move);
  return true;
}
