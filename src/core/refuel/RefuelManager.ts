import type { Outcome } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import type { RequestData } from '#core/net/hvAjax';
import { PageLoads } from '#core/net/PageLoads';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { OwnedManager } from '#core/user/OwnedManager';
import { monthsAgo } from '#core/utils/calendar';
import { type Listed, toList } from '#core/utils/toList';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { type RefuelingEntry, readTime } from './Refueling';
import { RefuelingItem } from './RefuelingItem';

export interface RefuelingListReply {
  refuelings?: { refueling?: Listed<RefuelingEntry> } | '';
}

type Load = Outcome<[], RequestFailure>;

const PAGE_LENGTH = 5;

/** The refuellings of all vehicles, day by day in the service's order. */
export class RefuelManager extends OwnedManager {
  static {
    Classes.createClass(RefuelManager, 'core.refuel.RefuelManager');
  }

  private readonly m_days = new HashTableCollection<RefuelingItem>();
  private m_count = 0;
  private readonly m_pages = new PageLoads();

  getRefuelList(): HashTableCollection<RefuelingItem> {
    return this.m_days;
  }

  /** How many refuellings were received. */
  getRefuelCount(): number {
    return this.m_count;
  }

  /** Loads what the service gives by itself. */
  load(): Load {
    return this.request(false);
  }

  /**
   * Loads the next refuellings or, with `clear`, the first ones in the place of all others. The times are whole
   * Unix seconds; without them the last year counts.
   */
  loadRefuels(limit?: number, from?: number, to?: number, clear = false): Load {
    return this.request(clear, {
      offset: clear ? 0 : this.m_count,
      limit: limit ?? PAGE_LENGTH,
      datestart: from ?? toSeconds(monthsAgo(12)),
      dateend: to ?? toSeconds(now()),
    });
  }

  onLoaded({ refuelings }: RefuelingListReply): void {
    const entries = toList(refuelings ? refuelings.refueling : undefined);
    this.m_count += entries.length;
    updateRecords(this.m_days, entries, {
      getKey: (entry) => readTime(entry).toDateString(),
      make: () => new RefuelingItem(),
      append: true,
    });
  }

  /** Forgets all of them, and what is on its way. */
  clearDetails(): void {
    this.m_pages.drop();
    this.m_count = 0;
    this.m_days.removeAllItems();
  }

  private request(clear: boolean, fields?: RequestData): Load {
    const request = () => this.askService<RefuelingListReply>(urls.REFUELING_GET_LIST, fields);
    return this.m_pages.load(clear, request, (reply) =>
      changeAtOnce(this.m_days, () => {
        if (clear) this.clearDetails();
        this.onLoaded(reply);
      }),
    );
  }
}

export type IRefuelManager = RefuelManager;
