/** What a change notice says, as bits: a batch joins those of all its changes. */
export const CollectionChange = {
  ADD: 1,
  REMOVE: 2,
  REPLACE: 3,
  /** Of views only: items stand in another order. */
  REFRESH: 4,
  /** Of views only: the last items left. */
  CLEAR: 8,
  REMOVE_ALL: 10,
} as const;
