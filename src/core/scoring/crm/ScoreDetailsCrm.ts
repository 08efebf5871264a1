import { type Outcome, resolved } from '#core/base/Deferred';
import { shareAnswer } from '#core/base/shareAnswer';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { RouteCrm } from '#core/routes/crm/RouteCrm';
import type { TripEventEntry } from '#core/scoring/BaseTripEvent';
import { sendTripType } from '#core/scoring/tripUpdates';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { toList } from '#core/utils/toList';
import { BaseScoreDetails, type TripReport } from './BaseScoreDetails';
import { countEvents, isListed } from './countEvents';
import type { TripEntry } from './readTrip';
import type { ScoreCrm } from './ScoreCrm';
import { TripEventCrm } from './TripEventCrm';
import { unreadable } from './unreadable';

/** One trip with its score and what happened on it. */
export class ScoreDetailsCrm extends BaseScoreDetails<TripEventCrm> {
  static {
    Classes.createClass(ScoreDetailsCrm, 'core.scoring.crm.ScoreDetailsCrm');
  }

  private readonly m_routeCl = new RouteCrm();
  private readonly m_shareReport = shareAnswer(() => this.requestReport());

  constructor(private readonly m_score?: ScoreCrm) {
    super();
  }

  /** The driver's score to which the trip belongs. */
  getScore(): ScoreCrm | undefined {
    return this.m_score;
  }

  setComment(comment: string): void {
    this.m_entry = { ...this.m_entry, comment };
  }

  setCarType(cartype: string | number): void {
    this.m_entry = { ...this.m_entry, cartype };
  }

  /** Its way, as soon as the trip's report is loaded. */
  getRoute(): RouteCrm {
    return this.m_routeCl;
  }

  override loadFromData(entry: TripEntry): void {
    super.loadFromData(entry);
    this.setEvents(readEvents(toList(entry.trip_events)));
  }

  /** Loads the trip's way. */
  getTripReport(): Outcome<[TripReport], RequestFailure> {
    return this.m_shareReport();
  }

  /** Takes the events of a report in place of those that are known. */
  getTripEventsCrm({ trip }: TripReport): void {
    const entries = toList(trip?.positions_dbes);
    this.m_entry = { ...this.m_entry, ...countEvents(entries) };
    this.setEvents(readEvents(entries));
  }

  /** Makes the trip a business trip (1) or a private one (0). */
  updateTripType(type: number): Outcome<[], RequestFailure> {
    return sendTripType(this, Boolean(type)).then(() => this.setTripType(type));
  }

  private requestReport(): Outcome<[TripReport], RequestFailure> {
    const fields = {
      trip_id: this.getTripId(),
      contractid: this.getContractId(),
      trip_data_flags: 'TripRoute',
    };
    const request = askInSession<TripReport>(urls.TRIP_REPORT_URL, fields, { dataType: 'json' });
    return request.then((report) => {
      const positions = report.trip?.route?.positions;
      if (!positions) return unreadable();
      this.m_routeCl.loadFromDataCrm(toList(positions));
      return resolved(report);
    });
  }
}

const readEvents = (entries: TripEventEntry[]): TripEventCrm[] =>
  entries.filter(isListed).map((entry) => {
    const event = create(TripEventCrm);
    event.loadFromData(entry);
    return event;
  });

export type IScoreDetailsCrm = ScoreDetailsCrm;
