import type { FilterData } from './FilterData';

export type FilterListener = (data: FilterData) => void;

/** One link of the chain through which each dump of a trip goes. */
export interface IFilter {
  getId(): number | null;
  setId(id: number): void;
  /** Calls a function with each dump when the filter has given its verdict. */
  addFilteredDataCB(callback: FilterListener): void;
  removeFilteredDataCB(callback: FilterListener): void;
  /** Gives its verdict by the record's state. */
  process(data: FilterData): void;
  reset(): void;
}
