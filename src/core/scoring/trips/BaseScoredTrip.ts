import { BaseScoreDetails } from '#core/scoring/crm/BaseScoreDetails';
import { isListedName } from '#core/scoring/crm/countEvents';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { countScoringEvents, findScoringLevels, type ScoringEvents } from './countScoringEvents';
import type { ScoredTripEntry, TripScore } from './readScore';
import { type OldTripEventEntry, TripEvent } from './TripEvent';

/** A trip with the judgement of the scoring service. */
export abstract class BaseScoredTrip extends BaseScoreDetails<TripEvent> {
  static {
    Classes.createClass(BaseScoredTrip, 'core.scoring.trips.BaseScoredTrip');
  }

  private m_tripScore: TripScore = {};
  private m_avgSpeed?: number;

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
  getScoreEvents(): ScoringEvents {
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

  override loadFromData(entry: ScoredTripEntry): void {
    super.loadFromData(entry);
    this.m_tripScore = entry.scoring ?? {};
    this.m_avgSpeed = entry.avg_speed;
    const events = this.getScoreEvents();
    this.m_entry = { ...this.m_entry, ...countScoringEvents(events), ...findScoringLevels(events) };
    this.takeEvents(entry.happened ?? []);
  }

  protected takeEvents(entries: readonly OldTripEventEntry[]): void {
    const listed = entries.filter(({ event }) => isListedName(event));
    this.setEvents(
      listed.map((entry) => {
        const event = create(TripEvent);
        event.loadFromData(entry);
        return event;
      }),
    );
  }
}
