import type { IReadOnlyCollection } from '#core/collections/IReadOnlyCollection';

/** The item after another one; the first after none, or after one that is not there any more. */
export function getNext<T>(items: IReadOnlyCollection<T>, prev?: T): T | undefined {
  const list = items.toArray();
  return list[list.indexOf(prev as T) + 1];
}
