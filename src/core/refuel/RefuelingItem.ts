import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Classes } from '#core/system/Classes';
import { Refueling, type RefuelingEntry, readTime } from './Refueling';

/** The refuellings of one day. */
export class RefuelingItem {
  static {
    Classes.createClass(RefuelingItem, 'core.refuel.RefuelingItem');
  }

  private m_last?: RefuelingEntry;
  private readonly m_refuelings = new HashTableCollection<Refueling>();

  getRefuelingDate(): string | undefined {
    return this.m_last?.RefuelingDate;
  }

  /** A day has none. */
  getExternalRefuelingId(): undefined {
    return undefined;
  }

  /** Of the refuelling that came last. */
  getTime(): Date {
    return readTime(this.m_last!);
  }

  getRefuelList(): HashTableCollection<Refueling> {
    return this.m_refuelings;
  }

  /** Adds a refuelling, or brings it up to date. */
  loadFromData(entry: RefuelingEntry): void {
    this.m_last = entry;
    updateRecords(this.m_refuelings, [entry], {
      getKey: ({ RefuelingId }) => RefuelingId,
      make: () => new Refueling(),
      append: true,
    });
  }
}

export type IRefuelingItem = RefuelingItem;
