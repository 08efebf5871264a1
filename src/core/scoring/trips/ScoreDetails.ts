import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseScoredTrip } from './BaseScoredTrip';
import type { Score } from './Score';

/** One trip as the scoring service judges it. */
export class ScoreDetails extends BaseScoredTrip {
  static {
    Classes.createClass(ScoreDetails, 'core.scoring.trips.ScoreDetails');
  }

  constructor(private readonly m_score: Score) {
    super();
  }

  getScore(): Score {
    return this.m_score;
  }

  getAccMaxLevel(): number {
    return this.m_entry.accLevel;
  }

  getDrgMaxLevel(): number {
    return this.m_entry.drgLevel;
  }

  getSideMaxLevel(): number {
    return this.m_entry.sideLevel;
  }

  getSpeedMaxLevel(): number {
    return this.m_entry.speedLevel;
  }

  getMileageMaxLevel(): number {
    return this.m_entry.mileageLevel;
  }

  /** What the service has accepted. */
  __setName(name: string): void {
    this.m_entry = { ...this.m_entry, comment: name };
  }

  __setTripType(type: number): void {
    this.setTripType(type);
  }

  protected override getTracker(): ITracker {
    return this.m_score.getTracker();
  }
}

export type IScoreDetails = ScoreDetails;
