import type { IList } from './IList';

/** A list that shows those of its items that match what the user types. */
export interface IFilteredList<T = unknown> extends IList<T> {
  /** As long as little is typed, all items show if there are no more than so many; -1 for any number. */
  getMaxVisibleItemsCount(): number;
  setMaxVisibleItemsCount(count: number): void;
  getTextInputVisible(): boolean;
  /** The member that holds an item's text or, with `isGetter`, the operation that answers it. */
  setItemTextFieldName(name: string, isGetter?: boolean): void;
  /** The pause after the last key, in milliseconds, before the list follows. */
  setFilteringDelay(milliseconds: number): void;
  /** So many letters must be typed before the list is searched for them. */
  setMinCharsCount(count: number): void;
}
