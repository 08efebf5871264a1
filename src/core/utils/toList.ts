/** What a reply may hold where a list is meant: several entries, one that stands alone, or none. */
export type Listed<T> = readonly T[] | T | '';

/** The entries of such a member; an empty one is none. */
export const toList = <T>(member: Listed<T> | undefined): T[] =>
  ([member ?? []].flat() as (T | '')[]).filter((entry): entry is T => entry !== '');
