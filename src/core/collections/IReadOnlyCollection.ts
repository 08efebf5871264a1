import { Classes } from '#core/system/Classes';
import type { IChangable } from '#core/utils/IChangable';

/** An ordered list of items that tells of its changes. */
export interface IReadOnlyCollection<T = unknown> extends IChangable {
  getLength(): number;
  getItemAt(index: number): T | undefined;
  indexOf(item: T): number;
  forEach(callback: (item: T, index: number) => void): void;

  /** The list itself, which follows later changes, or a copy to keep and change. */
  toArray(clone?: false): readonly T[];
  toArray(clone: true): T[];

  /**
   * The first item that a test accepts, or whose getter answers that value (5 and '5' are equal). A cached
   * answer is found once for all calls until the collection changes; changes inside an item go unseen.
   */
  findFirst(accepts: (item: T) => boolean): T | null;
  findFirst(getterName: keyof T & string, value: unknown, cached?: boolean): T | null;
}

export const IReadOnlyCollection = Classes.createInterface<IReadOnlyCollection>(
  ['onCBChange', 'offCBChange', 'getLength', 'getItemAt', 'indexOf', 'findFirst', 'toArray', 'forEach'],
  'core.collections.IReadOnlyCollection',
);
