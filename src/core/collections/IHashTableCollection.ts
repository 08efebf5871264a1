import type { IHashTable } from '#core/system/IHashTable';
import type { IWatchableCollection } from './IWatchableCollection';

/** An observable list that is changed by key. */
export interface IHashTableCollection<T = unknown> extends IWatchableCollection<T>, IHashTable<T> {
  getLength(): number;
  toArray: IWatchableCollection<T>['toArray'];

  /** Holds back the notices until the matching `endChange`, which gives them as one. */
  beginChange(): void;
  endChange(): void;
}
