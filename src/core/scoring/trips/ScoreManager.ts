import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { hideTrip } from '#core/scoring/tripUpdates';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import { OwnedManager } from '#core/user/OwnedManager';
import { type OldScoreEntry, readScore } from './readScore';
import { Score } from './Score';
import type { ScoreDetails } from './ScoreDetails';

/** Has the scores of the vehicles, as the scoring service judges them. */
export class ScoreManager extends OwnedManager {
  static {
    Classes.createClass(ScoreManager, 'core.scoring.trips.ScoreManager');
  }

  static readonly USER_STATE_PRIVATE = 'private';

  private readonly m_scores = new HashTable<Score>();

  getScore(imei: string): Score | undefined {
    return this.m_scores.getItem(imei);
  }

  getOrCreateScore(tracker: ITracker): Score {
    return getOrAdd(this.m_scores, tracker.getImei(), () => new Score(tracker));
  }

  /** Loads what all trips of a vehicle come to, with its latest ones. */
  load(tracker: ITracker): Outcome<[], RequestFailure> {
    const fields = { ext_crm_id: tracker.getProfileId() };
    const request = this.askService<OldScoreEntry>(urls.SCORING_TRIP_URL, fields, { dataType: 'json' });
    return whileSelected(request).then((reply) =>
      this.getOrCreateScore(tracker).loadFromData(readScore(reply)),
    );
  }

  /** Hides a trip from the user for good. */
  deleteTrip(trip: ScoreDetails): Outcome<[], RequestFailure> {
    const score = trip.getScore();
    const request = hideTrip(trip, ScoreManager.USER_STATE_PRIVATE, score.getTracker());
    return request.then(() => score.removeTrip(trip));
  }
}

export type IScoreManager = ScoreManager;
