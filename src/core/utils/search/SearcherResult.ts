import { Classes } from '#core/system/Classes';
import type { SearchType } from './SearchTypes';

/** Something that was found, under the name by which it was. */
export class SearcherResult {
  static {
    Classes.createClass(SearcherResult, 'core.utils.search.SearcherResult');
  }

  private m_weight = 0;

  constructor(
    private m_id: string,
    private m_name: string,
    private m_searchType: SearchType,
    private m_value: object,
  ) {}

  getId(): string {
    return this.m_id;
  }

  setId(id: string): void {
    this.m_id = id;
  }

  getName(): string {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }

  getSearchType(): SearchType {
    return this.m_searchType;
  }

  setSearchType(type: SearchType): void {
    this.m_searchType = type;
  }

  /** The tracker, place, zone or address itself. */
  getValue(): object {
    return this.m_value;
  }

  setValue(value: object): void {
    this.m_value = value;
  }

  /** Where it stands among all that was searched. */
  getWeight(): number {
    return this.m_weight;
  }

  setWeight(weight: number): void {
    this.m_weight = weight;
  }
}

export type ISearcherResult = SearcherResult;
