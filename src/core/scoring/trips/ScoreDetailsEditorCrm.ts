import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { updateTrip } from '#core/scoring/tripUpdates';
import { Classes } from '#core/system/Classes';
import { BaseScoreDetailsEditor } from './BaseScoreDetailsEditor';

/** Edits a trip, whose comment is shown as its name. */
export class ScoreDetailsEditorCrm extends BaseScoreDetailsEditor<ScoreDetailsCrm> {
  static {
    Classes.createClass(ScoreDetailsEditorCrm, 'core.scoring.trips.ScoreDetailsEditorCrm');
  }

  updateTrip(): Outcome<[], RequestFailure> {
    return this.send(updateTrip);
  }

  doCommit(): void {
    this.m_trip.setComment(this.m_name ?? '');
    this.m_trip.setTripType(this.m_tripType);
  }

  protected readName(): string | undefined {
    return this.m_trip.getComment();
  }
}
