import { ApplicationEvent } from '#core/application/IApplication';
import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { hideTrip } from '#core/scoring/tripUpdates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { ScoreCrm } from './ScoreCrm';
import type { ScoreDetailsCrm } from './ScoreDetailsCrm';

/** The key of the one score that there is. */
const DRIVER = 'Driver';

/** Has the score of the driver who is signed in, with his trips on the selected vehicle. */
export class ScoreCrmManager {
  static {
    Classes.createClass(ScoreCrmManager, 'core.scoring.crm.ScoreCrmManager');
  }

  static readonly USER_STATE_PRIVATE = 'private';

  private readonly m_score = new ScoreCrm();

  constructor() {
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, () => this.m_score.clear());
  }

  getScore(key: string): ScoreCrm | undefined {
    return key === DRIVER ? this.m_score : undefined;
  }

  /** The same score whatever the vehicle: it is the driver's. */
  getOrCreateScore(_tracker?: ITracker | null): ScoreCrm {
    return this.m_score;
  }

  /** Hides a trip from the user for good. */
  deleteTrip(trip: ScoreDetailsCrm): Outcome<[], RequestFailure> {
    const request = hideTrip(trip, ScoreCrmManager.USER_STATE_PRIVATE);
    return request.then(() => this.m_score.removeTrip(trip));
  }
}

export type IScoreCrmManager = ScoreCrmManager;
