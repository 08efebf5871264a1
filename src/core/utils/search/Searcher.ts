import { Deferred, type Outcome } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { GeocoderFactory } from '#core/geo/geocoders/GeocoderFactory';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { SearcherResult } from './SearcherResult';
import { type SearchType, SearchTypes } from './SearchTypes';

interface Named {
  getName(): string;
}

/** A manager whose records can be found by their names. */
interface SearchSource {
  getCollection(): { toArray(): readonly Named[] };
}

interface SearchSources {
  trackerManager?: SearchSource;
  poiManager?: SearchSource;
  zoneManager?: SearchSource;
}

/** Finds what the managers know by a part of its name, and addresses. */
export class Searcher {
  static {
    Classes.createClass(Searcher, 'core.utils.search.Searcher');
  }

  /** The user has paused for so many milliseconds when his text is searched for. */
  static readonly SEARCHER_TIMEOUT = 500;
  static readonly SEARCHER_MAX_ITEMS = 10;

  private readonly m_geoCoder = new GeocoderFactory().createInstance({
    className: 'core.geo.geocoders.GoogleGeocoder',
  });
  private readonly m_results = new HashTableCollection<SearcherResult>();
  private m_sources: SearchSources = {};
  private m_timer?: Timer;
  private m_searchingNameOrAddress = '';

  /** Those that stay keep their places; new ones follow them. */
  getResults(): HashTableCollection<SearcherResult> {
    return this.m_results;
  }

  /** A source that is not given stays as it was. */
  setParams({ trackerManager, poiManager, zoneManager }: SearchSources): void {
    const old = this.m_sources;
    this.m_sources = {
      trackerManager: trackerManager ?? old.trackerManager,
      poiManager: poiManager ?? old.poiManager,
      zoneManager: zoneManager ?? old.zoneManager,
    };
  }

  /** Whether what was found belongs to an earlier text. */
  getIsWaiting(): boolean {
    return this.m_timer !== undefined;
  }

  /**
   * Searches for these types (a sum of `SearchTypes`), and for addresses in any case. The outcome tells when all
   * is found, or that no addresses were to be had; of a search that another one has replaced it tells nothing.
   */
  search(nameOrAddress: string, types: number): Outcome<[], []> {
    cancel(this.m_timer);
    this.m_timer = undefined;
    this.m_searchingNameOrAddress = nameOrAddress;
    const searched = new Deferred<[], []>();
    if (nameOrAddress) this.m_timer = after(Searcher.SEARCHER_TIMEOUT, () => this.doSearch(types, searched));
    else this.m_results.removeAllItems();
    return searched.promise();
  }

  private doSearch(types: number, searched: Deferred<[], []>): void {
    this.m_timer = undefined;
    const { trackerManager, poiManager, zoneManager } = this.m_sources;
    const sources = [
      [SearchTypes.TRACKERS, trackerManager],
      [SearchTypes.POIS, poiManager],
      [SearchTypes.ZONES, zoneManager],
    ] as const;
    const text = this.m_searchingNameOrAddress;
    const wanted = text.toLowerCase();
    changeAtOnce(this.m_results, () => {
      // An address that was found for an earlier text stays if it holds this one, too.
      this.m_results.filterItems((result) => result.getName().toLowerCase().includes(wanted));
      for (const [type, source] of sources) {
        if (!source || !(types & type)) continue;
        const items = source.getCollection().toArray();
        this.addResults(type, items, (item) => item.getName(), wanted);
      }
      this.checkSize();
    });
    const isWanted = () => text === this.m_searchingNameOrAddress;
    this.m_geoCoder
      .geocode(text)
      .done((addresses) => {
        if (!isWanted()) return;
        this.addAddresses(addresses);
        searched.resolve();
      })
      .fail(() => isWanted() && searched.reject());
  }

  private addAddresses(addresses: readonly IGeocoderResult[]): void {
    changeAtOnce(this.m_results, () => {
      this.addResults(SearchTypes.ADDRESS, addresses, (address) => address.getFullAddress() ?? '');
      this.checkSize();
    });
  }

  /** Puts what was found in the place of the former results of its type. */
  private addResults<T extends object>(
    type: SearchType,
    items: readonly T[],
    getName: (item: T) => string,
    wanted = '',
  ): void {
    const found = new Set<string>();
    for (const [index, item] of items.entries()) {
      const name = getName(item);
      if (!name.toLowerCase().includes(wanted)) continue;
      let id = `${name}_${type}`;
      // Two vehicles may have the same name.
      while (found.has(id)) id += '+';
      found.add(id);
      const result = this.m_results.getItem(id) ?? new SearcherResult(id, name, type, item);
      result.setValue(item);
      result.setWeight(index);
      this.m_results.addItem(id, result);
    }
    this.m_results.filterItems((result) => result.getSearchType() !== type || found.has(result.getId()));
  }

  /** Addresses give way to what has its name from the user. */
  private checkSize(): void {
    const isAddress = (result: SearcherResult) => result.getSearchType() === SearchTypes.ADDRESS;
    const ranked = [...this.m_results.toArray()].sort((a, b) => Number(isAddress(a)) - Number(isAddress(b)));
    for (const result of ranked.slice(Searcher.SEARCHER_MAX_ITEMS)) this.m_results.removeItem(result.getId());
  }
}

export type ISearcher = Searcher;
