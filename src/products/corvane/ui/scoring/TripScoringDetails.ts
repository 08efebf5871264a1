import type { Outcome } from '#core/base/Deferred';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { TripScoringDetailsControl } from '#core/ui/scoring/TripScoringDetailsControl';

/** The screen of one trip. */
export class TripScoringDetails extends Page<TripScoringDetailsControl> {
  static {
    Classes.createClass(TripScoringDetails, 'products.corvane.ui.TripScoringDetails');
  }

  setScoringDetails(trip: ScoreDetailsCrm): void {
    this.getControl().setScoringDetails(trip);
  }

  /** Another tracker takes the trip away. */
  setTracker(): void {
    this.getControl().setScoringDetails();
  }

  protected override getTopic(): unknown {
    return this.getControl().getScoringDetails();
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().updateTripName();
    return super.doActivate(move);
  }

  override postPageTransition(): void {
    this.getControl().invalidateSize();
  }

  /** The list of trips is there for the new tracker. */
  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.findPageContainer()?.backFrom(this);
  }

  protected override getControl(): TripScoringDetailsControl {
    return this.ui<TripScoringDetailsControl>('tripScoringDetails')!;
  }
}

export type ITripScoringDetails = TripScoringDetails;
