import { ApplicationEvent } from '#core/application/IApplication';
import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { hideTrip } from '#core/scoring/tripUpdates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { BaseScore } from './BaseScore';
import type { BaseScoreDetails } from './BaseScoreDetails';

/** The key of the one score that there is. */
const DRIVER = 'Driver';

/** Has the score of the driver who is signed in, with his trips on the selected vehicle. */
export abstract class BaseDriverScoreManager<
  Trip extends BaseScoreDetails<BaseTripEvent>,
  Score extends BaseScore<Trip>,
> {
  static {
    Classes.createClass(BaseDriverScoreManager, 'core.scoring.crm.BaseDriverScoreManager');
  }

  static readonly USER_STATE_PRIVATE = 'private';

  constructor(private readonly m_score: Score) {
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, () => m_score.clear());
  }

  getScore(key: string): Score | undefined {
    return key === DRIVER ? this.m_score : undefined;
  }

  /** The same score whatever the vehicle: it is the driver's. */
  getOrCreateScore(_tracker?: ITracker | null): Score {
    return this.m_score;
  }

  /** Hides a trip from the user for good. */
  deleteTrip(trip: Trip): Outcome<[], RequestFailure> {
    const request = hideTrip(trip, BaseDriverScoreManager.USER_STATE_PRIVATE);
    return request.then(() => this.m_score.removeTrip(trip));
  }
}
