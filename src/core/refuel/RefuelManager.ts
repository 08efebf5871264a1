import type { Outcome } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { hvAjax, type RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { whileWanted } from '#core/net/whileWanted';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import { OwnedManager } from '#core/user/OwnedManager';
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
  private m_load?: Load;

  getRefuelList(): HashTableCollection<RefuelingItem> {
    return this.m_days;
  }

  /** How many refuellings were received. */
  getRefuelCount(): number {
    return this.m_count;
  }

  /** Loads what the service gives by itself. */
  load(): Load {
    return this.request();
  }

  /**
   * Loads the next refuellings or, with `clear`, the first ones in the place of all others. A next page that is
   * on its way is not asked for again. The times are whole Unix seconds; without them the last year counts.
   */
  loadRefuels(limit?: number, from?: number, to?: number, clear = false): Load {
    if (!clear && this.m_load?.state() === 'pending') return this.m_load;
    const yearAgo = new Date(now());
    yearAgo.setFullYear(yearAgo.getFullYear() - 1);
    const fields = {
      offset: clear ? 0 : this.m_count,
      limit: limit ?? PAGE_LENGTH,
      datestart: from ?? toSeconds(yearAgo.getTime()),
      dateend: to ?? toSeconds(System.getEnd()),
    };
    return this.request(fields, clear);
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
    this.m_load = undefined;
    this.m_count = 0;
    this.m_days.removeAllItems();
  }

  /** A later one that clears the list makes this one void. */
  private request(fields?: RequestData, clear = false): Load {
    const data = { sessionid: appDomain.app.getUser().getSessionId(), ...fields };
    const request = hvAjax<RefuelingListReply>(urls.REFUELING_GET_LIST, { data });
    const load: Load = whileWanted(this.whileInUse(request), () => load === this.m_load).then((reply) => {
      changeAtOnce(this.m_days, () => {
        if (clear) this.clearDetails();
        this.onLoaded(reply);
      });
    });
    this.m_load = load;
    return load;
  }
}

export type IRefuelManager = RefuelManager;
