/*
 * Shows the overall figures of a vehicle's trips and, from a separate request, the distance left
 * until its service. The scores live in the score manager, and `fill` copies them from there into
 * the elements, both when the vehicle changes and when a load is done. The maintenance figure
 * isn't held by that manager, so it is written and cleared on its own.
 */
import $ from 'jquery';
import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Strings } from '#core/resources/Strings';
import type { Score } from '#core/scoring/trips/Score';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { writeFigure } from '#core/ui/common/more/writeFigure';
import { Wait } from '#core/ui/common/Wait';
import { writeWhole } from '#core/utils/writeWhole';

/**
 * Both levels may be absent from the reply, and the figure may come as text or as a number.
 */
interface MaintenanceReply {
  info?: { m_to_maintenance?: string | number };
}

/** What all trips of the selected vehicle come to, in a few figures. */
export class TripScoringShortControl extends BaseUIControl {
  static {
    Classes.createClass(TripScoringShortControl, 'core.ui.TripScoringShortControl');
  }

  private m_tracker: ITracker | null = null;

  override onCreated(): void {
    super.onCreated();
    this.clear();
  }

  /** Shows what is known of another vehicle already, and nothing of the last one. */
  setTracker(tracker: ITracker | null): void {
    // Setting the same vehicle again leaves everything standing; otherwise the maintenance figure
    // would vanish until it is asked for again.
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.clear();
  }

  load(): Outcome<unknown[], RequestFailure> {
    // Needs a tracker set before. When the answer comes, `fill` looks up the score of the tracker
    // set by then, so an answer for an earlier vehicle doesn't bring up that one's figures.
    const request = appDomain.app.getVehicleScoreManager().load(this.m_tracker!);
    return new Wait(this).follow(request).done(() => this.fill());
  }

  /** Asks how far the vehicle can go until its next service. */
  loadMaintenance(): Outcome<unknown[], RequestFailure> {
    // Asks for the application's selected tracker, not for `m_tracker`.
    const tracker = appDomain.app.getTracker();
    const fields = { uid: tracker?.getImei(), ext_crm_id: tracker?.getProfileId() };
    const request = askInSession<MaintenanceReply>(urls.SCORING_MAINTENANCE_URL, fields, {
      dataType: 'json',
    });
    return whileSelected(request).done(({ info }) =>
      writeFigure(this.jq('maintenanceValueLabel'), info?.m_to_maintenance),
    );
  }

  private clear(): void {
    // Cleared here because `fill` leaves this element out.
    writeFigure(this.jq('maintenanceValueLabel'));
    this.fill();
  }

  private fill(): void {
    const imei = this.m_tracker?.getImei();
    const score = imei && appDomain.app.getVehicleScoreManager().getScore(imei);
    // Without a tracker or a known score there are no figures, so the loop below gives each
    // element undefined and nothing stays of the vehicle before.
    const figures = score ? writeFigures(score) : {};
    // The maintenance element is left out, or a finished load of the scores would wipe the figure
    // that `loadMaintenance` wrote.
    for (const element of this.jq('figures').find('dd:not(#maintenanceValueLabel)').get())
      writeFigure($(element), figures[element.id]);
  }
}

/** By the ids of their elements. */
function writeFigures(score: Score): Record<string, string> {
  // The template gets minutes: 5,400 seconds become 90. A time left undefined counts as 0.
  const writeTime = (seconds = 0): string => Strings.get('FORMAT_TIME', seconds / 60);
  // `fill` finds a figure by the element's id, so a key that differs from the template would leave
  // its element without one.
  return {
    totalScoreValueLabel: writeWhole(score.getTotalScore()),
    mileageValueLabel: Strings.get('FORMAT_DIST_KM_MILE', score.getMileage() ?? 0),
    tripsCountValueLabel: String(score.getTripsCount() ?? ''),
    avgSpeedValueLabel: Strings.get('FORMAT_SPEED', score.getAvgSpeedTotal() ?? 0),
    movementTotalValueLabel: writeTime(score.getMovementTotalTime()),
    parkedTotalValueLabel: writeTime(score.getParkedTotalTime()),
    idlingTotalValueLabel: writeTime(score.getIdlingTotalTime()),
    avgTripDurationValueLabel: writeTime(score.getAvgTripDuration()),
  };
}

export type ITripScoringShortControl = TripScoringShortControl;
