import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { beginOfDay, monthsAgo } from '#core/utils/calendar';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { ALL, BaseScore, type ScoreEntry } from './BaseScore';
import { ScoreDetailsCrm } from './ScoreDetailsCrm';

/** The driver's score, with his trips on the selected vehicle. */
export class ScoreCrm extends BaseScore<ScoreDetailsCrm> {
  static {
    Classes.createClass(ScoreCrm, 'core.scoring.crm.ScoreCrm');
  }

  /** Loads the next trips, or with `clear` the first; all when a period or a type is given. */
  loadDetails(
    limit?: number,
    from?: Date,
    to?: Date,
    clear = false,
    tripType?: string | number,
    periodId?: string | number,
  ): Outcome<[], RequestFailure> {
    const { app } = appDomain;
    const fields = {
      trip_data_flags: 2,
      offset: clear ? 0 : this.getDetails().getLength(),
      locale: app.getLocale(),
      contractid: app.getTracker()?.getProfileId(),
      o: 'json',
      ...(tripType ? { trip_flags: tripType } : { limit: limit || this.m_limit }),
      ...(periodId
        ? { periodid: periodId, time_start: toSeconds(findStart()), time_end: toSeconds(now()) }
        : { datestart: toSeconds(from ?? findStart()), dateend: toSeconds(to ?? now()) }),
      ...((from || to || tripType) && { limit: ALL }),
    };
    const options = { dataType: 'json', keepClear: true } as const;
    const request = () => askInSession<ScoreEntry>(urls.SCORING_HISTORY_TRIP_URL, fields, options);
    return this.loadPage(clear, request, (reply) => this.onDetailsLoaded(reply));
  }

  protected override makeTrip(): ScoreDetailsCrm {
    return new ScoreDetailsCrm(this);
  }
}

/** The beginning of this day half a year ago. */
const findStart = (): Date => beginOfDay(monthsAgo(6));

export type IScoreCrm = ScoreCrm;
