import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { ScoreDetailsEditorCrm } from '#core/scoring/trips/ScoreDetailsEditorCrm';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import type { TripDetailsEditorControl } from '#core/ui/trip_events/TripDetailsEditorControl';

/** The screen on which the user names a trip, and marks it as private or business. */
export class TripDetailsEditor extends EditorPage<TripDetailsEditorControl> {
  static {
    Classes.createClass(TripDetailsEditor, 'products.corvane.ui.TripDetailsEditor');
  }

  protected override m_titleId = 'TRIP_NAME';

  /** Whoever opens the page hands the trip over first. */
  setTrip(trip: ScoreDetailsCrm): void {
    this.getControl().setTrip(trip);
  }

  /** Another tracker takes the trip away. */
  setTracker(): void {
    this.getControl().setTrip();
  }

  protected override getTopic(): unknown {
    return this.getControl().getTrip();
  }

  protected override beginVisit(): void {
    this.getControl().fill();
  }

  /** The list of trips is there for the new tracker. */
  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.goToPage('tripScoringPage');
  }

  protected override onSaveButtonClick(): void {
    const { app } = appDomain;
    const control = this.getControl();
    const trip = control.getTrip()!;
    const editor = new ScoreDetailsEditorCrm({ tracker: app.getTracker()!, trip, user: app.getUser() });
    editor.setName(control.getName());
    editor.setTripType(control.getIsBusiness());
    this.returnAfter(editor.updateTrip(), 'SUCCESS_MODIFY');
  }
}

export type ITripDetailsEditor = TripDetailsEditor;
