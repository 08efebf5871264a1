import { type Outcome, when } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { type OldScoreEntry, readScore } from '#core/scoring/trips/readScore';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { monthsAgo } from '#core/utils/calendar';
import { toList } from '#core/utils/toList';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { ALL, BaseScore, type ScoreEntry } from './BaseScore';
import { ScoreDetailsCrmScoring } from './ScoreDetailsCrmScoring';

/** The most trips that a page of both services holds. */
const PAGE = 1000;

/** The most trips of a period that a page holds. */
const PERIOD_PAGE = 100;

/**
 * The driver's score with the trips that two services know: the account service tells of the vehicle and the
 * addresses, the scoring service how the trip was driven.
 */
export class ScoreCrmScoring extends BaseScore<ScoreDetailsCrmScoring> {
  static {
    Classes.createClass(ScoreCrmScoring, 'core.scoring.crm.ScoreCrmScoring');
  }

  /** The ids of the trips that came from the account service alone, and were left out. */
  private readonly m_leftOut = new Set<string>();

  /** Loads the next trips, or with `clear` the first. A trip that only one of the services knows is left out. */
  loadCrmDetails(
    limit?: number,
    from?: Date,
    to?: Date,
    tripType?: string | number,
    clear = false,
    periodId?: string | number,
  ): Outcome<[], RequestFailure> {
    const { app } = appDomain;
    const locale = app.getLocale();
    const time = { from: toSeconds(from ?? monthsAgo(6)), to: toSeconds(to ?? now()) };
    const askCrm = () =>
      ask<ScoreEntry>(urls.CRM_HISTORY_TRIP_URL, {
        locale,
        o: 'json',
        offset: clear ? 0 : this.countReceived(),
        ...(tripType && { trip_flags: tripType }),
        ...(periodId
          ? { limit: PERIOD_PAGE, periodid: periodId }
          : { limit: from || to ? PAGE : limit || this.m_limit, datestart: time.from, dateend: time.to }),
      });
    const askScoring = () =>
      ask<OldScoreEntry>(urls.SCORING_VEHICLE_TRIPS_URL, {
        locale,
        ext_crm_id: app.getTracker()?.getProfileId(),
        limit: PAGE,
        ...(periodId
          ? {
              offset: clear ? 0 : this.getDetails().getLength(),
              time_start: toSeconds(monthsAgo(6)),
              time_end: toSeconds(now()),
            }
          : { time_start: time.from, time_end: time.to }),
      });
    const askBoth = () => when(askCrm(), askScoring()).then((trips, scores) => ({ trips, scores }));
    return this.loadPage(clear, askBoth, ({ trips, scores }) => {
      if (!toList(trips.trips).length) return;
      this.onDetailsCrmLoaded(trips);
      this.onScoringDetailsLoaded(scores);
      this.leaveOutUnmatched();
    });
  }

  /** The same from the account service alone: the trips have no scores. */
  loadCrmScoringDetails(
    limit?: number,
    from?: Date,
    to?: Date,
    tripType?: string | number,
    clear = false,
  ): Outcome<[], RequestFailure> {
    const request = () =>
      ask<ScoreEntry>(urls.CRM_HISTORY_TRIP_URL, {
        offset: clear ? 0 : this.countReceived(),
        limit: from || to ? ALL : limit || this.m_limit,
        o: 'json',
        ...(tripType && { trip_flags: tripType }),
        dateend: toSeconds(to ?? now()),
        datestart: toSeconds(from ?? monthsAgo(12)),
      });
    return this.loadPage(clear, request, (reply) => this.onDetailsCrmLoaded(reply));
  }

  override clearDetails(): void {
    this.m_leftOut.clear();
    super.clearDetails();
  }

  protected override makeTrip(): ScoreDetailsCrmScoring {
    return new ScoreDetailsCrmScoring(this);
  }

  /** The latest trips come with the score; the account service tells the rest of them later. */
  protected override onDetailsLoaded({ trips }: ScoreEntry): void {
    for (const entry of toList(trips)) this.getTrip(entry.trip_id).loadFromScoringData(entry);
  }

  private onDetailsCrmLoaded({ trips }: ScoreEntry): void {
    for (const entry of toList(trips)) this.getTrip(entry.trip_id).loadFromCrmData(entry);
  }

  private onScoringDetailsLoaded(reply: OldScoreEntry): void {
    for (const entry of toList(readScore(reply).trips)) {
      this.getDetails().getItem(entry.trip_id)?.loadFromScoringData(entry);
    }
  }

  private leaveOutUnmatched(): void {
    this.getDetails().filterItems((trip, id) => {
      const isKept = trip.isEqualDataFromScoringCrm();
      if (isKept) this.m_leftOut.delete(id);
      else if (trip.getCrmId() !== undefined) this.m_leftOut.add(id);
      return isKept;
    });
  }

  private getTrip(id: string | number): ScoreDetailsCrmScoring {
    const trip = this.getDetails().getItem(id) ?? this.makeTrip();
    this.getDetails().addItem(id, trip);
    return trip;
  }

  /** How many trips of the account service's list are known: its next page begins behind them. */
  private countReceived(): number {
    const held = this.getDetails().toArray();
    return held.filter((trip) => trip.getCrmId() !== undefined).length + this.m_leftOut.size;
  }
}

/** Sends a request as it is, for what both services have in common. */
const ask = <Reply>(url: string, fields: RequestData) =>
  askInSession<Reply>(url, fields, { dataType: 'json', keepClear: true });

export type IScoreCrmScoring = ScoreCrmScoring;
