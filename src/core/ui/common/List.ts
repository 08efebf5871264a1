import $ from 'jquery';
import { CallbackList } from '#core/base/CallbackList';
import { CollectionView } from '#core/collections/CollectionView';
import { CollectionViewHelper, type ListData } from '#core/collections/CollectionViewHelper';
import type { ICollectionView } from '#core/collections/ICollectionView';
import { IReadOnlyCollection } from '#core/collections/IReadOnlyCollection';
import type { ItemCall } from '#core/collections/IWatchableCollectionView';
import { Log } from '#core/debug/Log';
import type { Watched } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { after } from '#platform/clock';
import { whenDrawn } from '#platform/whenDrawn';
import { BaseUIControl } from './BaseUIControl';
import type { IList, ListDataOptions, SelectionListener, SelectionOptions } from './IList';
import { controlOf } from './iui';
import type { ListRow, RowRenderer } from './ListRow';
import { setOptions, states } from './optionSets';
import type { Scroll } from './Scroll';
import { UIFactory } from './UIFactory';
import './listbox';

/** The user sees his row selected for so long before the choice has its effect. */
const SELECTION_DELAY = 300;

/** Rows that a slow phone can add between two frames. */
const MOST = 100;

const toRow = <T>(element: Element): ListRow<T> | undefined => controlOf(element) as ListRow<T> | undefined;

/**
 * Shows the items of a collection, an array or a table as rows made from the one in its template, and
 * lets the user choose among them. The rows follow each change of a collection; a watched call on an item
 * draws that item's row again.
 */
export class List<T = unknown> extends BaseUIControl implements IList<T> {
  static {
    Classes.createClass(List, 'core.ui.common.List');
    setOptions(List, { default: { states: states({ disabled: 'halvern-List-Disabled' }) } });
  }

  static readonly ROW_ID = 'row';
  static readonly ROWS_ID = 'rows';

  /** The rows are those written in the markup, and their `data-data` texts are the items. */
  protected m_inline = false;
  /** So many rows come at once. The others follow, more and more of them, and a slow phone draws in between. */
  protected m_rowsAtOnce = 20;
  /** All that changes in an item is watched: a row that stays when others follow it needs no new filling. */
  protected m_isWatched = false;
  protected m_isRenderOnSelection = false;
  protected m_multipleSelectionEnabled = false;
  /** The text that names a list of options; without one it is what its page is about. */
  protected m_labelId?: string;

  private m_rows?: HTMLElement;
  private m_rowControls: readonly (ListRow<T> | undefined)[] = [];
  private m_rowTemplate?: Element;
  private m_renderer: RowRenderer<T> = (item, $row) => void $row.text(String(item));
  private m_dataProvider: ListData<T> = undefined;
  private m_dataView?: ICollectionView<T>;
  private m_itemWatchFuncNames: readonly Watched<T>[] = [];
  private m_selectedItem?: T;
  private readonly m_multipleSelected = new Set<T>();
  private readonly m_onDataViewListChanged = () => this.onDataViewListChanged();
  private readonly m_onDataViewItemsChanged = (calls: ItemCall<T>[]) => this.onDataViewItemsChanged(calls);
  private readonly m_cbSelectedItem = new CallbackList<[T | undefined]>();

  /** Takes the row of the template out before it could become a control. */
  override set$Dom($dom: JQuery): void {
    super.set$Dom($dom);
    this.m_rows = this.jq(List.ROWS_ID)[0];
    if (this.m_inline) {
      this.m_renderer = () => undefined;
      return;
    }
    this.m_rowTemplate = this.jq(List.ROW_ID).first().detach()[0];
    // Nothing but rows, so that styles know a list without any.
    this.m_rows?.replaceChildren();
  }

  override onCreated(): void {
    super.onCreated();
    this.on('selected', (event, selected: boolean) => this.onDataGridRowSelected(event, selected));
    if (this.m_inline) this.createStaticDataView();
    this.updateControl();
    // The control around the list may name it first.
    if (this.m_rows?.role === 'listbox') this.callLater(this.nameAfterPage);
  }

  override updateControl(): void {
    super.updateControl();
    if (this.m_labelId) this.m_rows!.ariaLabel = Strings.get(this.m_labelId);
  }

  override remove(): void {
    this.releaseDataView();
    super.remove();
  }

  /** The rows of a disabled list take neither taps nor keys. */
  override updateState(): void {
    super.updateState();
    this.m_rows?.toggleAttribute('inert', this.m_disabled);
  }

  /** A list of options without a name of its own is what its page is about. */
  private nameAfterPage(): void {
    const rows = this.m_rows!;
    if (!rows.ariaLabel) rows.ariaLabelledByElements = this.m_$dom.closest('[data-i-page]').find('h1').get();
  }

  setDataProvider(provider: ListData<T>, options: ListDataOptions<T> = {}): void {
    const { staticData = false, autoSelectSingleItem = false } = options;
    const isFollowed = staticData || Classes.is(provider, IReadOnlyCollection);
    if (this.m_dataView && provider === this.m_dataProvider && isFollowed) return;
    this.releaseDataView();
    this.m_dataProvider = provider;
    this.m_dataView = createView(provider, options);
    this.m_dataView.onCBChange(this.m_onDataViewListChanged);
    this.m_dataView.addItemsWatch(this.m_itemWatchFuncNames, this.m_onDataViewItemsChanged);
    this.forgetSelected();
    this.buildRows(options.getKey);
    const isSingle = this.m_selectedItem === undefined && this.m_dataView.getLength() === 1;
    if (autoSelectSingleItem && isSingle) this.setSelectedIndex(0, { trigger: true });
  }

  setRenderer(renderer: RowRenderer<T>): void {
    this.m_renderer = renderer;
    this.invalidateList();
  }

  setIsRenderOnSelection(isRenderOnSelection: boolean): void {
    this.m_isRenderOnSelection = isRenderOnSelection;
  }

  addItemsWatch(itemFuncNames: readonly Watched<T>[]): void {
    this.m_itemWatchFuncNames = [...new Set([...this.m_itemWatchFuncNames, ...itemFuncNames])];
    this.m_dataView?.addItemsWatch(itemFuncNames, this.m_onDataViewItemsChanged);
  }

  /** Builds all rows anew. */
  invalidateList(): void {
    this.buildRows();
  }

  /**
   * Makes the rows of the present items. One that an item with the same key has already stays what it is, with the
   * finger or the focus on it.
   */
  private buildRows(getKey?: (item: T) => unknown): void {
    if (!this.m_rows || !this.m_rowTemplate) return;
    const oldRows = this.m_rowControls;
    const known = new Map<unknown, ListRow<T>>();
    if (getKey) for (const row of oldRows) if (row) known.set(getKey(row.getData() as T), row);
    const kept = this.getItems().map((item) => {
      const key = getKey?.(item);
      const row = known.get(key);
      known.delete(key);
      if (row && row.getData() !== item) row.setSelected(false);
      return row;
    });
    // Whoever has scrolled stays where he is only if the list doesn't become shorter.
    const count = Math.max(this.m_rowsAtOnce, oldRows.length, kept.findLastIndex((row) => row) + 1);
    const elements = kept.slice(0, count).map((row, index) => this.placeRow(index, row));
    this.createRows(elements.filter((_, index) => !kept[index]));
    this.m_rowControls = elements.map(toRow<T>);
    const isLonger = elements.length > oldRows.length && oldRows.every((row, index) => row === kept[index]);
    // The last one no longer looks like the end of the list.
    this.renderRows(this.m_isWatched && isLonger ? Math.max(oldRows.length - 1, 0) : 0);
    const present = new Set(this.m_rowControls);
    this.keepFocus(() => {
      for (const row of oldRows) if (!present.has(row)) row?.remove();
      putInOrder(this.m_rows!, elements);
    });
    this.correctSelectedRow();
    this.addRowsLater();
  }

  /** The row or button that had the focus keeps it; where it has gone, what now stands in its place gets it. */
  private keepFocus(change: () => void): void {
    const focused = document.activeElement as HTMLElement | null;
    const index = this.m_rows!.contains(focused) ? this.findFocusable().indexOf(focused!) : -1;
    change();
    if (index < 0 || focused === document.activeElement) return;
    (focused!.isConnected ? focused! : this.findFocusable()[index])?.focus({ preventScroll: true });
  }

  /** Adds the next rows to those that stand: as many again, or all. */
  private addRows(count = Math.min(this.m_rowControls.length, MOST)): void {
    const first = this.m_rowControls.length;
    const items = this.getItems().slice(first, first + count);
    if (!items.length || !this.m_rowTemplate) return;
    const elements = items.map((_, index) => this.placeRow(first + index));
    this.createRows(elements);
    this.m_rowControls = [...this.m_rowControls, ...elements.map(toRow<T>)];
    this.renderRows(first);
    this.m_rows!.append(...elements);
    this.addRowsLater();
  }

  private addRowsLater(): void {
    if (!this.isComplete()) whenDrawn(() => this.addRows());
  }

  /** Whether all items have their rows. */
  isComplete(): boolean {
    return this.m_rowControls.length >= this.getItems().length;
  }

  /** The element of a row, or a new one, in its place. */
  private placeRow(index: number, row?: ListRow<T>): HTMLElement {
    const element = row?.get$Dom()[0] ?? (this.m_rowTemplate!.cloneNode(true) as HTMLElement);
    element.id = `${List.ROW_ID}${index}`;
    return element;
  }

  /** The rows are filled before they enter the page, where it takes long to find one of a thousand like ids. */
  private createRows(elements: readonly HTMLElement[]): void {
    const holder = document.createElement('div');
    holder.append(...elements);
    UIFactory.createControls($(holder), this.m_uiManager);
  }

  /** The rows, and what can have the focus inside them. */
  private findFocusable(): HTMLElement[] {
    return Array.from(this.m_rows!.querySelectorAll('[tabindex="0"], button'));
  }

  invalidateData(items?: readonly T[]): void {
    if (items) {
      for (const item of items) this.renderRow(item, this.indexOf(item));
      return;
    }
    this.renderRows();
    this.correctSelectedRow();
  }

  getRow(index: number): ListRow<T> | undefined {
    if (index >= this.m_rowControls.length) this.addRows(Number.POSITIVE_INFINITY);
    return this.m_rowControls[index];
  }

  getSelectedIndex(): number {
    return this.indexOf(this.m_selectedItem);
  }

  /** Selects nothing for an index outside the list; a row that can't be selected is refused. */
  setSelectedIndex(wanted: number, { trigger, scrollTo, row: tapped }: SelectionOptions = {}): void {
    if (!this.m_dataView) return;
    const index = wanted >= 0 && wanted < this.m_dataView.getLength() ? wanted : -1;
    const row = this.getRow(index);
    if (index >= 0 && (!row || row.getNotSelectable())) return;
    const item = this.m_dataView.getItemAt(index);
    if (item === this.m_selectedItem && !(this.m_multipleSelectionEnabled && tapped)) return;
    const oldRow = this.getRow(this.getSelectedIndex());
    this.m_selectedItem = item;

    if (!this.m_multipleSelectionEnabled) this.setSelectedRow(oldRow, false);
    else if (index < 0) this.setSelectedRow(tapped as ListRow<T> | undefined, false);
    this.setSelectedRow(row, true);
    if (trigger) this.m_cbSelectedItem.fire(this.m_selectedItem);
    if (index >= 0) this.clearOthersOfGroup();
    if (scrollTo) this.scrollToItem(this.m_selectedItem);
  }

  getSelectedItem(): T | undefined {
    return this.m_selectedItem;
  }

  setSelectedItem(item: T | null | undefined, options?: SelectionOptions): void {
    this.setSelectedIndex(this.indexOf(item), options);
  }

  getMultipleSelectionEnabled(): boolean {
    return this.m_multipleSelectionEnabled;
  }

  setMultipleSelectionEnabled(enabled: boolean): void {
    this.m_multipleSelectionEnabled = enabled;
  }

  getMultipleSelected(): T[] | undefined {
    if (!this.m_multipleSelectionEnabled) return undefined;
    return this.getItems().filter((item) => this.m_multipleSelected.has(item));
  }

  setMultipleSelected(items: readonly T[] | null | undefined): void {
    if (!this.m_multipleSelectionEnabled) return;
    const wanted = new Set(items);
    const changed = this.getItems().filter((item, index) => {
      const row = this.getRow(index);
      const isSelected = wanted.has(item) && !row?.getNotSelectable();
      if (isSelected === this.m_multipleSelected.has(item)) return false;
      this.setSelectedRow(row, isSelected);
      return true;
    });
    if (!changed.length) return;
    this.setSelectedItem(changed.findLast((item) => this.m_multipleSelected.has(item)));
    this.m_cbSelectedItem.fire(this.m_selectedItem);
  }

  /** For whoever does something with each item that is chosen. The end of a selection is no choice. */
  onChosen(listener: (item: T) => void): void {
    this.addCBSelectedItem((item) => {
      if (item !== undefined) listener(item);
    });
  }

  addCBSelectedItem(listener: SelectionListener<T>): void {
    this.m_cbSelectedItem.addOnce(listener);
  }

  removeCBSelectedItem(listener: SelectionListener<T>): void {
    this.m_cbSelectedItem.remove(listener);
  }

  /** Moves a row into view that is out of it. */
  scrollToItem(item: T | null | undefined): void {
    const scroll = this.findJQ('[data-class=Scroll]').iui<Scroll>();
    const $row = this.getRow(this.indexOf(item))?.get$Dom();
    if (!scroll || !$row) return;
    const [row, seen] = [$row, scroll.get$Dom()].map(($one) => $one[0].getBoundingClientRect());
    // Where whole rows are shown, the next one touches them, and nothing of it can be seen.
    const isOut = row.bottom <= seen.top || seen.bottom <= row.top;
    if (!seen.height || !isOut) return;
    // It can't come to its place without those below it.
    this.addRows(Number.POSITIVE_INFINITY);
    scroll.scrollToElement($row);
  }

  onDataViewListChanged(): void {
    this.forgetSelected();
    this.buildRows((item) => item);
  }

  onDataViewItemsChanged(calls: ItemCall<T>[]): void {
    this.invalidateData([...new Set(calls.map((call) => call.currentTarget))]);
  }

  onDataGridRowSelected(event: JQuery.TriggeredEvent, selected: boolean): void {
    const row = controlOf(event.target) as ListRow<T>;
    // A row may hold a list of its own, whose rows are none of these.
    if (event.target.parentElement !== this.m_rows) return;
    if (!selected) {
      this.setSelectedItem(undefined, { trigger: true, row });
      return;
    }
    after(SELECTION_DELAY, () => {
      const isTakenBack = row.getUnSelectable() && !row.getSelected();
      // What follows a choice must not come over the lock or the next page. An option of a form only has to be kept.
      const isDropped = !this.isSeen() && this.m_rows?.role !== 'listbox';
      if (isDropped) row.setSelected(false);
      if (this.m_isRemoved || isTakenBack || isDropped) return;
      this.setSelectedItem(row.getData(), { trigger: true, row });
      // The row that has taken the place of the tapped one must come free in its stead.
      if (row.getIsRemoved()) this.getRow(this.getSelectedIndex())?.unselectLater();
    });
  }

  private createStaticDataView(): void {
    const rows = Array.from(this.m_rows?.children ?? []) as HTMLElement[];
    this.m_rowControls = rows.map(toRow<T>);
    rows.forEach((row, index) => {
      row.dataset.index = String(index);
    });
    this.m_dataView = CollectionViewHelper.createCollectionView(rows.map((row) => row.dataset.data as T));
  }

  private releaseDataView(): void {
    const view = this.m_dataView;
    this.m_dataView = undefined;
    view?.offCBChange(this.m_onDataViewListChanged);
    view?.removeItemsWatch(this.m_itemWatchFuncNames, this.m_onDataViewItemsChanged);
    if (view !== this.m_dataProvider) view?.dispose();
  }

  private getItems(): readonly T[] {
    return this.m_dataView?.toArray() ?? [];
  }

  private indexOf(item: T | null | undefined): number {
    return item === null || item === undefined ? -1 : this.getItems().indexOf(item);
  }

  private renderRows(first = 0): void {
    const items = this.getItems().slice(first, this.m_rowControls.length);
    items.forEach((item, place) => {
      this.renderRow(item, first + place);
      const row = this.m_rowControls[first + place];
      if (this.m_multipleSelected.has(item) && !row?.getNotSelectable()) this.setSelectedRow(row, true);
    });
  }

  private renderRow(item: T, index: number): void {
    const row = this.m_rowControls[index];
    if (!row) return;
    row.setData(item);
    row.setFirst(index === 0);
    row.setLast(index === this.getItems().length - 1);
    let isDrawn = true;
    try {
      row.render(this.m_renderer);
    } catch (error) {
      // One record that can't be drawn takes none of the others away.
      Log.error(error, 'List');
      isDrawn = false;
    }
    if (isDrawn !== row.getVisible()) row.setVisible(isDrawn);
  }

  /** What the data no longer hold is not selected either; what only a filter hides is. */
  private forgetSelected(): void {
    if (!this.m_multipleSelected.size) return;
    const items = new Set(this.m_dataView?.getBasedCollection().toArray());
    for (const item of this.m_multipleSelected) if (!items.has(item)) this.m_multipleSelected.delete(item);
  }

  /** After the rows were drawn anew: the selection follows its item, and ends with it. */
  private correctSelectedRow(): void {
    if (this.m_selectedItem === undefined) return;
    const row = this.getRow(this.getSelectedIndex());
    if (row && !row.getNotSelectable()) this.setSelectedRow(row, true);
    else this.setSelectedIndex(-1, { trigger: true });
  }

  private setSelectedRow(row: ListRow<T> | undefined, selected: boolean): void {
    if (!row) return;
    row.setSelected(selected);
    const item = row.getData() as T;
    if (this.m_multipleSelectionEnabled && selected) this.m_multipleSelected.add(item);
    else this.m_multipleSelected.delete(item);
    if (this.m_isRenderOnSelection) row.render(this.m_renderer);
  }

  /** In a group of lists one item is selected at a time. */
  private clearOthersOfGroup(): void {
    for (const other of this.findUIByGroupId()) {
      if (other instanceof List) other.setSelectedItem(undefined);
    }
  }
}

function createView<T>(
  provider: ListData<T>,
  { sort, filters = [] }: ListDataOptions<T>,
): ICollectionView<T> {
  if (!sort && !filters.length) return CollectionViewHelper.createCollectionView(provider);
  const view = new CollectionView(CollectionViewHelper.createCollection(provider));
  for (const filter of filters) view.addFilter(filter);
  if (sort) view.addSort(sort);
  return view;
}

/** Moves as few elements as it takes: one that is moved loses the finger and the focus. */
function putInOrder(parent: Element, elements: readonly Element[]): void {
  let next = parent.firstElementChild;
  if (!next) parent.append(...elements);
  else
    for (const element of elements) {
      if (element === next) next = next.nextElementSibling;
      else parent.insertBefore(element, next);
    }
}
