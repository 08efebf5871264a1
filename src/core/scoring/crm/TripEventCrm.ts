import { BaseTripEvent, type TripEventEntry } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';

/** An event of a trip in the server's list. */
export class TripEventCrm extends BaseTripEvent {
  static {
    Classes.createClass(TripEventCrm, 'core.scoring.crm.TripEventCrm');
  }

  getLevel(): number | string | undefined {
    return this.m_entry?.level;
  }

  getSpeedLimit(): number | undefined {
    return this.m_entry?.speed_limit;
  }

  loadFromData(entry: TripEventEntry): void {
    this.setEntry(entry);
  }
}

export type ITripEventCrm = TripEventCrm;
