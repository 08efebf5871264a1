import type { IUIControl } from './IUIControl';

/**
 * Fills a row's element from its item; `isFirst` when the element is fresh from the template and not yet on
 * the page.
 */
export type RowRenderer<T = unknown> = (item: T, $row: JQuery, isFirst: boolean) => void;

/** One row of a list. */
export interface IListRow<T = unknown> extends IUIControl {
  getFirst(): boolean;
  setFirst(first: boolean): void;
  getLast(): boolean;
  setLast(last: boolean): void;
  getNotSelectable(): boolean;
  setNotSelectable(notSelectable: boolean): void;
  getUnSelectable(): boolean;
  /** A tap on the selected row clears its selection. */
  setUnSelectable(unselectable: boolean): void;
  getPressed(): boolean;
  setPressed(pressed: boolean): void;
  getSelected(): boolean;
  setSelected(selected: boolean): void;
  getData(): T | undefined;
  setData(data: T | undefined): void;
  /** The milliseconds after which a tapped row is no longer selected; 0 for a row that stays so. */
  getAutoUnSelectTime(): number;
  render(renderer: RowRenderer<T>): void;
}
