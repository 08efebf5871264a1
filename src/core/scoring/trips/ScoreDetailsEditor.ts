import { Classes } from '#core/system/Classes';
import { BaseScoreDetailsEditor } from './BaseScoreDetailsEditor';

/** A trip of the scoring service, as far as it is edited. */
interface NamedTrip {
  getTripId(): string | number;
  getTripType(): number;
  getName(): string;
  __setName(name: string): void;
  __setTripType(type: number): void;
}

/** Edits a trip of the scoring service. */
export class ScoreDetailsEditor extends BaseScoreDetailsEditor<NamedTrip> {
  static {
    Classes.createClass(ScoreDetailsEditor, 'core.scoring.trips.ScoreDetailsEditor');
  }

  doCommit(): void {
    this.m_trip.__setName(this.m_name ?? '');
    this.m_trip.__setTripType(this.m_tripType);
  }

  protected readName(): string {
    return this.m_trip.getName();
  }
}
