/*
 * Loads a vehicle's score over a span of time and shows it next to figures from its period report.
 * `load` remembers the span for `reload`, clears the control and hands over one report or none,
 * which `setItems` draws or hides. The two reports come from different managers, and this control
 * requests just the first; the period figures depend on what the other manager already holds.
 */
import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { getScoreColor } from '#core/scoring/getScoreColor';
import type { ScoreReport } from '#core/scoring/report/ScoreReport';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Dial } from '#core/ui/common/more/Dial';
import { writeFigure } from '#core/ui/common/more/writeFigure';
import { TrackerListControl } from '#core/ui/trackers/TrackerListControl';
import { writeWhole } from '#core/utils/writeWhole';

/** The score of the selected vehicle beside its best and worst period, if somebody has loaded the periods. */
export class ScoringTotalReportControl extends TrackerListControl<ScoreReport> {
  static {
    Classes.createClass(ScoringTotalReportControl, 'core.ui.ScoringTotalReportControl');
  }

  private m_span?: number;

  /** Loads the last `span` seconds, or all. */
  override load(span?: number): Outcome<unknown[], RequestFailure> {
    // Kept so that `reload` asks for the same span; without it a reload would fall back to all the
    // time.
    this.m_span = span;
    this.clear();
    // Held across the wait, so that the report is looked up for the vehicle that was asked for.
    const tracker = this.getTracker()!;
    const manager = appDomain.app.getVehicleReportManager();
    return this.showLater(manager.load(tracker, span), () => {
      const report = manager.getScoreReport(tracker.getImei())!;
      // No trips means nothing to show, and the empty list hides the container.
      return report.getTripsCount() ? [report] : [];
    });
  }

  protected override reload(): void {
    if (this.getTracker()) this.load(this.m_span);
  }

  protected override setItems([report]: readonly ScoreReport[] = []): void {
    this.ui('tripScoringContainer')!.setVisible(Boolean(report));
    if (report) this.fill(report);
  }

  private fill(report: ScoreReport): void {
    const score = report.getTotalScore();
    this.jq('totalScoringContainer').attr('data-color', getScoreColor(score));
    this.jq('totalScoringLabel').text(writeWhole(score));
    this.ui<Dial>('totalScoring')!.setValue(score);
    writeFigure(this.jq('tripsLabel'), report.getTripsCount());
    // The report counts in metres and the template takes kilometres. A missing mileage is written
    // as 0.
    this.jq('totalMileageLabel').text(writeDistance((report.getMileage() ?? 0) / 1000));

    // Looked up without a request. When no periods are there, the values below are undefined, and
    // the rest of the report is shown all the same.
    const periods = appDomain.app.getVehiclePeriodReportManager().getScorePeriodReport(report.getImei());
    const average = periods?.getAvgMileagePeriods();
    writeFigure(this.jq('maxLabel'), writeWhole(periods?.getMaxScore()));
    writeFigure(this.jq('minLabel'), writeWhole(periods?.getMinScore()));
    writeFigure(
      this.jq('avgMileageLabel'),
      average === undefined ? '' : writeDistance(Math.floor(average / 1000)),
    );
  }
}

const writeDistance = (kilometres: number): string => Strings.get('FORMAT_DIST_KM_MILE', kilometres);

export type IScoringTotalReportControl = ScoringTotalReportControl;
