import { type Outcome, resolved } from '#core/base/Deferred';
import { shareAnswer } from '#core/base/shareAnswer';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { BaseScoredTrip } from '#core/scoring/trips/BaseScoredTrip';
import { countScoringEvents, type ScoringEvents } from '#core/scoring/trips/countScoringEvents';
import type { ScoredTripEntry } from '#core/scoring/trips/readScore';
import type { OldTripEventEntry } from '#core/scoring/trips/TripEvent';
import { sendTripType } from '#core/scoring/tripUpdates';
import { Classes } from '#core/system/Classes';
import { type Listed, toList } from '#core/utils/toList';
import { isExcepted, nameByNumber } from './countEvents';
import type { TripEntry } from './readTrip';
import type { ScoreCrmScoring } from './ScoreCrmScoring';
import { unreadable } from './unreadable';

interface ReportRow extends OldTripEventEntry {
  /** By which it is counted, such as "acc2". */
  dbe: string;
  trip_event: string;
  level?: string | number;
}

interface EventsReport {
  trip?: { positions_dbes?: Listed<ReportRow> };
}

const LEVELS = ['accLevel', 'drgLevel', 'sideLevel', 'speedLevel', 'mileageLevel'] as const;

/** One trip, filled from the account service and the scoring service. */
export class ScoreDetailsCrmScoring extends BaseScoredTrip {
  static {
    Classes.createClass(ScoreDetailsCrmScoring, 'core.scoring.crm.ScoreDetailsCrmScoring');
  }

  private m_crmId?: string | number;
  private m_scoringId?: string | number;
  /** All that both have told, the newest last. */
  private m_told: Partial<ScoredTripEntry> = {};
  private readonly m_shareReport = shareAnswer(() => this.requestReport());

  constructor(private readonly m_score: ScoreCrmScoring) {
    super();
  }

  getScore(): ScoreCrmScoring {
    return this.m_score;
  }

  /** Its id at the account service, if that knows it. */
  getCrmId(): string | number | undefined {
    return this.m_crmId;
  }

  getScoringId(): string | number | undefined {
    return this.m_scoringId;
  }

  /** Whether both services know the trip. */
  isEqualDataFromScoringCrm(): boolean {
    return String(this.m_crmId) === String(this.m_scoringId);
  }

  loadFromCrmData(entry: TripEntry): void {
    this.m_crmId = entry.trip_id;
    this.loadFromData(entry);
  }

  loadFromScoringData(entry: ScoredTripEntry): void {
    this.m_scoringId = entry.trip_id;
    this.loadFromData(entry);
  }

  /** What the entry lacks stays as it was, and the highest levels never fall. */
  override loadFromData(entry: ScoredTripEntry): void {
    const known = this.m_entry;
    this.m_told = { ...this.m_told, ...entry };
    super.loadFromData({ ...entry, ...this.m_told, id: entry.trip_id });
    for (const level of LEVELS) this.m_entry[level] = Math.max(known[level], this.m_entry[level]);
  }

  /** Loads the report of the trip, whose events take the place of those that are known. */
  getTripReport(): Outcome<[], RequestFailure> {
    return this.m_shareReport();
  }

  getTripEventsCrm({ trip }: EventsReport): void {
    const rows = toList(trip?.positions_dbes).filter((row) => !isExcepted(nameByNumber(row)));
    const events: ScoringEvents = {};
    for (const { dbe } of rows) events[dbe] = (events[dbe] ?? 0) + 1;
    this.m_entry = { ...this.m_entry, ...countScoringEvents(events) };
    this.takeEvents(rows);
  }

  /** Makes the trip a business trip (1) or a private one (0). */
  updateTripType(type: number): Outcome<[], RequestFailure> {
    return sendTripType(this, Boolean(type)).then(() => this.setTripType(type));
  }

  private requestReport(): Outcome<[], RequestFailure> {
    const fields = { trip_id: this.getTripId(), contractid: this.getContractId() };
    const request = askInSession<EventsReport>(urls.TRIP_REPORT_URL, fields, { dataType: 'json' });
    return request.then((report) => {
      if (!report.trip) return unreadable();
      this.getTripEventsCrm(report);
      return resolved();
    });
  }
}

export type IScoreDetailsCrmScoring = ScoreDetailsCrmScoring;
