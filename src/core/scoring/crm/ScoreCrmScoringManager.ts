import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { type OldScoreEntry, readScore } from '#core/scoring/trips/readScore';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import { BaseDriverScoreManager } from './BaseDriverScoreManager';
import { ScoreCrmScoring } from './ScoreCrmScoring';
import type { ScoreDetailsCrmScoring } from './ScoreDetailsCrmScoring';

/** Has the driver's score with the trips that both the account service and the scoring service know. */
export class ScoreCrmScoringManager extends BaseDriverScoreManager<ScoreDetailsCrmScoring, ScoreCrmScoring> {
  static {
    Classes.createClass(ScoreCrmScoringManager, 'core.scoring.crm.ScoreCrmScoringManager');
  }

  constructor() {
    super(new ScoreCrmScoring());
  }

  /** Loads what all trips of the selected vehicle come to, with its latest ones. */
  load(_tracker?: ITracker): Outcome<[], RequestFailure> {
    const tracker = appDomain.app.getTracker();
    const fields = tracker ? { ext_crm_id: tracker.getProfileId() } : {};
    const request = askInSession<OldScoreEntry>(urls.SCORING_TRIP_URL, fields, { dataType: 'json' });
    return whileSelected(request).then((reply) => this.getOrCreateScore().loadFromData(readScore(reply)));
  }
}

export type IScoreCrmScoringManager = ScoreCrmScoringManager;
