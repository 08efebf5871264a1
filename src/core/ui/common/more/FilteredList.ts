import { CollectionView } from '#core/collections/CollectionView';
import { CollectionViewHelper, type ListData } from '#core/collections/CollectionViewHelper';
import type { Watched } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { IList, ListDataOptions, SelectionListener, SelectionOptions } from '#core/ui/common/IList';
import type { List } from '#core/ui/common/List';
import type { RowRenderer } from '#core/ui/common/ListRow';
import type { TextInput } from '#core/ui/common/TextInput';
import { after, cancel, type Timer } from '#platform/clock';

/** The user sees the row that he chose for so long before its text stands in the field. */
const CHOICE_DELAY = 600;

/** A list below a text field: a moment after the user has typed, the rows are those that match his text. */
export class FilteredList<T = unknown> extends BaseUIControl implements IList<T> {
  static {
    Classes.createClass(FilteredList, 'core.ui.common.FilteredList');
  }

  protected m_maxVisibleItemsCount = 20;
  protected m_filteringDelay = 500;
  protected m_minCharsCount = 2;
  /** The text may stand anywhere in an item's text, not only at its start. */
  protected m_isAnyEntry = false;
  protected m_itemTextFieldName?: string;
  protected m_isItemTextFieldGetter = false;

  private m_innerList!: List<T>;
  private m_textInput!: TextInput;
  private m_dataPrivider: ListData<T> = undefined;
  private m_dataView?: CollectionView<T>;
  /** What the list is searched for, in lower case. */
  private m_wanted = '';
  private m_timer?: Timer;
  private m_choiceTimer?: Timer;
  private readonly m_applyFilter = () => this.applyFilter();
  private readonly m_onInnerListSelectedItem = (item?: T) => this.onInnerListSelectedItem(item);

  override onCreated(): void {
    super.onCreated();
    this.m_innerList = this.ui<List<T>>('innerList')!;
    this.m_textInput = this.ui<TextInput>('textInput')!;
    this.m_textInput.on('keyup', (event) => this.onCommit(event));
    this.m_textInput.on('keydown input change', this.m_applyFilter);
    this.m_innerList.addCBSelectedItem(this.m_onInnerListSelectedItem);
  }

  override remove(): void {
    cancel(this.m_timer);
    cancel(this.m_choiceTimer);
    super.remove();
    this.m_dataView?.dispose();
  }

  /** As long as little is typed, all items show if there are no more than so many; -1 for any number. */
  getMaxVisibleItemsCount(): number {
    return this.m_maxVisibleItemsCount;
  }

  setMaxVisibleItemsCount(count: number): void {
    this.m_maxVisibleItemsCount = count;
  }

  getTextInputVisible(): boolean {
    return this.m_textInput?.getVisible() ?? false;
  }

  /** The member that holds an item's text or, with `isGetter`, the operation that answers it. */
  setItemTextFieldName(name: string, isGetter = false): void {
    this.m_itemTextFieldName = name;
    this.m_isItemTextFieldGetter = isGetter;
    this.createFilter();
  }

  /** The pause after the last key, in milliseconds, before the list follows. */
  setFilteringDelay(milliseconds: number): void {
    this.m_filteringDelay = milliseconds;
  }

  /** So many letters must be typed before the list is searched for them. */
  setMinCharsCount(count: number): void {
    this.m_minCharsCount = count;
  }

  /** The list is filtered in a view of its own: whoever else shows the data sees all of them. */
  setDataProvider(provider: ListData<T>, options?: ListDataOptions<T>): void {
    if (provider !== this.m_dataPrivider) {
      cancel(this.m_choiceTimer);
      this.m_textInput.setText('');
    }
    const oldView = this.m_dataView;
    this.m_dataPrivider = provider;
    this.m_dataView = new CollectionView(CollectionViewHelper.createCollection(provider));
    this.createFilter();
    this.m_innerList.setDataProvider(this.m_dataView, options);
    oldView?.dispose();
  }

  getSelectedIndex(): number {
    return this.m_innerList.getSelectedIndex();
  }

  setSelectedIndex(index: number, options?: SelectionOptions): void {
    this.m_innerList.setSelectedIndex(index, options);
  }

  getSelectedItem(): T | undefined {
    return this.m_innerList.getSelectedItem();
  }

  /** The field takes the item's text, so that the list shows the item. */
  setSelectedItem(item: T | null | undefined, options?: SelectionOptions): void {
    this.doSelectedItem(item);
    this.m_innerList.setSelectedItem(item, options);
  }

  getMultipleSelectionEnabled(): boolean {
    return this.m_innerList.getMultipleSelectionEnabled();
  }

  setMultipleSelectionEnabled(enabled: boolean): void {
    this.m_innerList.setMultipleSelectionEnabled(enabled);
  }

  getMultipleSelected(): T[] | undefined {
    return this.m_innerList.getMultipleSelected();
  }

  setMultipleSelected(items: readonly T[] | null | undefined): void {
    this.m_innerList.setMultipleSelected(items);
  }

  invalidateData(items?: readonly T[]): void {
    this.m_innerList.invalidateData(items);
  }

  addItemsWatch(itemFuncNames: readonly Watched<T>[]): void {
    this.m_innerList.addItemsWatch(itemFuncNames);
  }

  setRenderer(renderer: RowRenderer<T>): void {
    this.m_innerList.setRenderer(renderer);
  }

  setIsRenderOnSelection(isRenderOnSelection: boolean): void {
    this.m_innerList.setIsRenderOnSelection(isRenderOnSelection);
  }

  addCBSelectedItem(listener: SelectionListener<T>): void {
    this.m_innerList.addCBSelectedItem(listener);
  }

  removeCBSelectedItem(listener: SelectionListener<T>): void {
    this.m_innerList.removeCBSelectedItem(listener);
  }

  scrollToItem(item: T | null | undefined): void {
    this.m_innerList.scrollToItem(item);
  }

  onCommit(event: JQuery.TriggeredEvent): void {
    if (event.key === 'Enter') event.target.blur();
  }

  /** Filters once when the user pauses. */
  applyFilter(): void {
    cancel(this.m_timer);
    this.m_timer = after(this.m_filteringDelay, () => this.m_dataView?.invalidate());
  }

  onInnerListSelectedItem(item: T | undefined): void {
    if (item === undefined) return;
    cancel(this.m_choiceTimer);
    this.m_choiceTimer = after(CHOICE_DELAY, () => this.m_textInput.setText(this.getItemText(item)));
  }

  private doSelectedItem(item: T | null | undefined): void {
    const view = this.m_dataView;
    if (item === null || item === undefined || !view?.getBasedCollection().toArray().includes(item)) return;
    this.m_textInput.setText(this.getItemText(item));
    view.invalidate();
  }

  private createFilter(): void {
    const view = this.m_dataView;
    if (!view || !this.m_itemTextFieldName) return;
    view.removeAllFilters();
    view.addFilter((item, _kept, index) => {
      if (index === 0) this.m_wanted = this.m_textInput.getText().toLowerCase();
      return this.isShown(item);
    });
  }

  private isShown(item: T): boolean {
    if (this.m_wanted.length < this.m_minCharsCount) {
      const most = this.m_maxVisibleItemsCount;
      return most === -1 || this.m_dataView!.getBasedCollection().getLength() <= most;
    }
    const text = this.getItemText(item).toLowerCase();
    return this.m_isAnyEntry ? text.includes(this.m_wanted) : text.startsWith(this.m_wanted);
  }

  private getItemText(item: T): string {
    const member = (item as Record<string, unknown>)[this.m_itemTextFieldName!];
    return String((this.m_isItemTextFieldGetter ? (member as () => unknown).call(item) : member) ?? '');
  }
}

export type IFilteredList<T = unknown> = FilteredList<T>;
