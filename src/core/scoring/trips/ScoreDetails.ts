import { BaseScoreDetails } from '#core/scoring/crm/BaseScoreDetails';
import { isListedName } from '#core/scoring/crm/countEvents';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ITracker } from '#core/trackers/ITracker';
import { countScoringEvents } from './countScoringEvents';
import type { ScoredTripEntry, TripScore } from './readScore';
import type { Score } from './Score';
import { TripEvent } from './TripEvent';

/** One trip as the scoring service judges it. */
export class ScoreDetails extends BaseScoreDetails<TripEvent> {
  static {
    Classes.createClass(ScoreDetails, 'core.scoring.trips.ScoreDetails');
  }

  private m_tripScore: TripScore = {};
  private m_avgSpeed?: number;

  constructor(private readonly m_score: Score) {
    super();
  }

  getScore(): Score {
    return this.m_score;
  }

  getName(): string {
    return this.getComment() ?? '';
  }

  /** In km/h. */
  getAvgSpeed(): number | undefined {
    return this.m_avgSpeed;
  }

  getTripScore(): TripScore {
    return this.m_tripScore;
  }

  /** How often something happened, by its name with its level. */
  getScoreEvents(): Record<string, number> {
    return this.m_tripScore.scoring_events ?? {};
  }

  getAccScore(): number | undefined {
    return this.m_tripScore.acc_score;
  }

  getDrgScore(): number | undefined {
    return this.m_tripScore.drg_score;
  }

  getSideScore(): number | undefined {
    return this.m_tripScore.side_score;
  }

  getSpeedScore(): number | undefined {
    return this.m_tripScore.speed_score;
  }

  getMileageScore(): number | undefined {
    return this.m_tripScore.mileage_score;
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

  override loadFromData(entry: ScoredTripEntry): void {
    super.loadFromData(entry);
    this.m_tripScore = entry.scoring ?? {};
    this.m_avgSpeed = entry.avg_speed;
    this.m_entry = { ...this.m_entry, ...countScoringEvents(this.getScoreEvents()) };
    const happened = (entry.happened ?? []).filter(({ event }) => isListedName(event));
    this.setEvents(
      happened.map((one) => {
        const event = create(TripEvent);
        event.loadFromData(one);
        return event;
      }),
    );
  }

  protected override getTracker(): ITracker {
    return this.m_score.getTracker();
  }
}

export type IScoreDetails = ScoreDetails;
