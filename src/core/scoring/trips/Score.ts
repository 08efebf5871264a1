import type { Outcome } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { ALL, BaseScore } from '#core/scoring/crm/BaseScore';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { toSeconds } from '#core/utils/toSeconds';
import { type OldScoreEntry, readScore } from './readScore';
import { ScoreDetails } from './ScoreDetails';

/** How the scoring service judges the driving of one vehicle, with its trips. */
export class Score extends BaseScore<ScoreDetails> {
  static {
    Classes.createClass(Score, 'core.scoring.trips.Score');
  }

  constructor(private readonly m_tracker: ITracker) {
    super();
  }

  getTracker(): ITracker {
    return this.m_tracker;
  }

  getImei(): string {
    return this.m_tracker.getImei();
  }

  /** Loads the next trips, or with `clear` the first; all when a period is given. */
  loadDetails(limit?: number, from?: Date, to?: Date, clear = false): Outcome<[], RequestFailure> {
    const { TRIP_SCORING_EVENTS_MODEL: model } = consts;
    const fields = {
      ext_crm_id: this.m_tracker.getProfileId(),
      offset: clear ? 0 : this.getDetails().getLength(),
      limit: from || to ? ALL : limit || this.m_limit,
      ...(model ? { events_model: model } : { locale: appDomain.app.getLocale() }),
      ...(from && { time_start: toSeconds(from) }),
      ...(to && { time_end: toSeconds(to) }),
    };
    const options = { dataType: 'json', keepClear: true } as const;
    const request = () =>
      askInSession<OldScoreEntry>(urls.SCORING_VEHICLE_TRIPS_URL, fields, options).then(readScore);
    return this.loadPage(clear, request, (reply) => this.onDetailsLoaded(reply));
  }

  protected override makeTrip(): ScoreDetails {
    return new ScoreDetails(this);
  }
}

export type IScore = Score;
