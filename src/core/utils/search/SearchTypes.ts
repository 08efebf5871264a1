/** What can be searched for; flags that add up. */
export const SearchTypes = {
  ADDRESS: 0x1,
  POIS: 0x2,
  TRACKERS: 0x4,
  ZONES: 0x8,
} as const;

export type SearchType = (typeof SearchTypes)[keyof typeof SearchTypes];
