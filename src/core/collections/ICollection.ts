import type { IWatchableCollection } from './IWatchableCollection';

/** An observable list that is changed by position. */
export interface ICollection<T = unknown> extends IWatchableCollection<T> {
  push(item: T): void;
  addItemAt(item: T, index: number): void;
  setItemAt(item: T, index: number): void;
  removeItemAt(index: number): void;
  removeAllItems(): void;

  /** Holds back the notices until the matching `endChange`, which gives them as one. */
  beginChange(): void;
  endChange(): void;
}
