import type { Outcome } from '#core/base/Deferred';
import type { ItemCall } from '#core/collections/IWatchableCollectionView';
import { watchFor } from '#core/collections/watchFor';
import type { ILayer } from '#core/layers/ILayer';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import { LateControl } from '#core/ui/common/more/LateControl';
import { tellFailure } from '#core/ui/common/tellFailure';
import { findView } from '#core/ui/map/findView';
import { StringUtils } from '#core/utils/StringUtils';
import { UIUtils } from '#core/utils/UIUtils';
import { askToDelete } from './askToDelete';
import type { NamedEditor, NamedRecord, NamedView } from './NamedViewControl';

/** Lists what a layer of the map shows, by name, and lets the user add to it. It tells of "viewChosen". */
export abstract class NamedViewListControl<
  R extends NamedRecord,
  E extends NamedEditor,
  M,
> extends LateControl {
  static {
    Classes.createClass(NamedViewListControl, 'core.ui.NamedViewListControl');
  }

  /** The button of a row that begins an edit. */
  protected readonly m_editButtonId: string = 'editButton';
  protected m_layer?: ILayer<NamedView<R, E>, M>;
  private m_isAdding = false;
  private readonly m_onEditing = () => this.invalidateButtons();
  private readonly m_onCommitted = ([{ currentTarget }]: ItemCall<NamedView<R, E>>[]) => {
    const result = currentTarget.getLastCommitResult();
    if (result && !result.success) this.tellFailure('EDIT_ERROR', result.args);
  };

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((view, $row, isFirst) => this.renderRow(view, $row, isFirst));
    list.addItemsWatch(['getDataModel().getName', 'getIsEditing', 'setIsEditingAvailable', 'setIsValid']);
    this.ui('addButton')!.on('vclick', () => this.add());
  }

  override remove(): void {
    this.m_layer?.getViews()?.removeItemsWatch(['getIsEditing'], this.m_onEditing);
    this.m_layer?.getViews()?.removeItemsWatch(['getLastCommitResult'], this.m_onCommitted);
    super.remove();
  }

  getLayer(): ILayer<NamedView<R, E>, M> | undefined {
    return this.m_layer;
  }

  override notifyParentShow(): void {
    super.notifyParentShow();
    this.fill();
  }

  /** A list has one layer in its life. */
  setLayer(layer: ILayer<NamedView<R, E>, M>): void {
    this.m_layer = layer;
    const views = layer.getViews()!;
    views.addItemsWatch(['getIsEditing'], this.m_onEditing);
    views.addItemsWatch(['getLastCommitResult'], this.m_onCommitted);
    this.invalidateButtons();
    this.fill();
  }

  /** "ZONE" or "POI", with which the ids of its texts begin. */
  protected abstract getTextId(): string;
  /** Makes a record that the user goes on to edit. */
  protected abstract createRecord(manager: M): Outcome<[R], unknown[]>;
  protected abstract deleteRecord(record: R, manager: M): Outcome<[], RequestFailure>;
  protected abstract onAdded(): void;

  protected cancelEditing(view: NamedView<R, E>): void {
    view.getDataModelEditor().cancel();
  }

  /** It gets its rows when what it stands in is opened for the first time: the list keeps those of the same collection. */
  private fill(): void {
    if (!this.m_layer || !UIUtils.isAllParentVisible(this)) return;
    this.getList().setDataProvider(this.m_layer.getViews(), {
      sort: watchFor(['getDataModel().getName', 'getIsEditing'], compare),
    });
  }

  private add(): void {
    const manager = this.m_layer!.getManager()!;
    // The server may take its time, and a second tap would make a second record.
    this.m_isAdding = true;
    this.invalidateButtons();
    this.createRecord(manager)
      .always(() => {
        this.m_isAdding = false;
        this.invalidateButtons();
      })
      .done((record) => {
        const view = findView(this.m_layer, record) as NamedView<R, E> | undefined;
        if (!view || this.getIsEditing()) return;
        view.getDataModelEditor(true);
        this.onAdded();
      })
      .fail((...failure) => this.tellFailure('ADD_ERROR', failure));
  }

  protected renderRow(view: NamedView<R, E>, $row: JQuery, isFirst: boolean): void {
    const row = $row.iui<BaseUIControl>()!;
    const [isAvailable, isEditing] = [view.getIsEditingAvailable(), view.getIsEditing()];
    // A save under way can't be called back.
    const unlessSaved = (act: () => void) => () => {
      if (!view.getDataModelEditor().getIsCommitting()) act();
    };
    const buttons = {
      [this.m_editButtonId]: { isShown: !isEditing, act: () => view.getDataModelEditor() },
      cancelButton: { isShown: isEditing, act: unlessSaved(() => this.cancelEditing(view)) },
      removeButton: { isShown: isEditing, act: unlessSaved(() => this.askToDelete(view)) },
    };
    $row.find('#name').text(view.getDataModel()!.getName());
    for (const [id, { isShown, act }] of Object.entries(buttons)) {
      const button = row.ui(id)!;
      button.setVisible(isAvailable && isShown, isFirst);
      if (isFirst) button.on('vclick', act);
    }
    if (isFirst) row.ui('showButton')!.on('vclick', () => this.trigger('viewChosen', [view]));
  }

  private askToDelete(view: NamedView<R, E>): void {
    const manager = this.m_layer!.getManager()!;
    askToDelete(this.getTextId(), view, (record) => this.deleteRecord(record, manager));
  }

  /** One edit at a time */
  private invalidateButtons(): void {
    this.ui('addButton')!.setDisabled(this.m_isAdding || this.getIsEditing());
  }

  private getIsEditing(): boolean {
    const views = this.m_layer!.getViews()!.toArray();
    return views.some((view) => view.getIsEditing());
  }

  private getList(): List<NamedView<R, E>> {
    return this.ui<List<NamedView<R, E>>>('list')!;
  }

  private tellFailure(what: string, failure: unknown[]): void {
    tellFailure(failure, { textId: `${this.getTextId()}_${what}` });
  }
}

/** What is new and still being edited stands first, the others by their names. */
function compare<R extends NamedRecord, E extends NamedEditor>(
  a: NamedView<R, E>,
  b: NamedView<R, E>,
): number {
  const isNew = (view: NamedView<R, E>) => view.getIsEditing() && view.getDataModelEditor().getIsNew();
  const readName = (view: NamedView<R, E>) => view.getDataModel()!.getName();
  return Number(isNew(b)) - Number(isNew(a)) || StringUtils.compareNoCase(readName(a), readName(b));
}
