/*
 * Shows a single report of the selected vehicle, taken either from its latest period or from a
 * span of time. Both ways of loading remember themselves in `m_ask`, so that `reload` repeats the
 * one used last, and then share `showReport`. That clears the control, waits for the request and
 * looks the report up in the manager; `setItems` finally draws it or hides the container.
 */
import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { getScoreColor } from '#core/scoring/getScoreColor';
import type { ScorePeriodReport } from '#core/scoring/report/ScorePeriodReport';
import type { ScoreReport } from '#core/scoring/report/ScoreReport';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Dial } from '#core/ui/common/more/Dial';
import { TrackerListControl } from '#core/ui/trackers/TrackerListControl';
import { writeWhole } from '#core/utils/writeWhole';

type Report = ScoreReport | ScorePeriodReport;

/** How the selected vehicle was driven in the latest period: dials of the score, and of where and when. */
export class ScoringPeriodReportControl extends TrackerListControl<Report> {
  static {
    Classes.createClass(ScoringPeriodReportControl, 'core.ui.ScoringPeriodReportControl');
  }

  /** What was asked for last, to be asked for again. */
  private m_ask: () => void = () => this.load();

  override load(): Outcome<unknown[], RequestFailure> {
    // Set before the request goes out, so a reload repeats this kind of report even if the request
    // fails.
    this.m_ask = () => this.load();
    const manager = appDomain.app.getVehiclePeriodReportManager();
    // The report is passed as a function because it is to be looked up after the request has been
    // answered, not now.
    return this.showReport(manager.load(this.getTracker()!), (imei) => manager.getScorePeriodReport(imei));
  }

  /** Shows the last `span` seconds in place of a period, or all the time. */
  loadYearTypePeriod(span?: number): Outcome<unknown[], RequestFailure> {
    // Keeps the span as well: after a call with 86,400, a reload asks for the last 86,400 seconds
    // again.
    this.m_ask = () => this.loadYearTypePeriod(span);
    const manager = appDomain.app.getVehicleReportManager();
    return this.showReport(manager.load(this.getTracker()!, span, true), (imei) =>
      manager.getScoreReport(imei),
    );
  }

  protected override reload(): void {
    // Both ways of loading need a tracker, so without one nothing is asked for.
    if (this.getTracker()) this.m_ask();
  }

  protected override setItems([report]: readonly Report[] = []): void {
    // An empty list, or none at all, hides the container, and the old figures within it are left
    // alone.
    this.ui('tripScoringContainer')!.setVisible(Boolean(report));
    if (report) this.fill(report);
  }

  private showReport(
    request: Outcome<unknown[], RequestFailure>,
    getReport: (imei: string) => Report | undefined,
  ): Outcome<unknown[], RequestFailure> {
    this.clear();
    // Taken before the wait, so the report looked up is that of the vehicle asked for, even if
    // another is selected meanwhile.
    const imei = this.getTracker()!.getImei();
    return this.showLater(request, () => {
      const report = getReport(imei);
      // A report without trips counts as none and hides the container instead of showing empty
      // dials.
      return report?.getTripsCount() ? [report] : [];
    });
  }

  private fill(report: Report): void {
    const score = report.getTotalScore();
    this.jq('periodScoringContainer').attr('data-color', getScoreColor(score));
    this.jq('periodScoringLabel').text(writeWhole(score));
    this.ui<Dial>('periodScoring')!.setValue(score);

    // The names become part of element ids, as `City` in `tripScoreCityContainer` and
    // `tripScoreCityLabel`, so they must match the template.
    const shares = { City: report.getInCity(), Day: report.getDaylight(), Night: report.getNight() };
    for (const [name, share] of Object.entries(shares)) {
      // Rounded up, like the label: 60.4 shows as 61 and 39.6 as 40, so shares shown side by side
      // may come to more than 100.
      this.ui<Dial>(`tripScore${name}Container`)!.setValue(Math.ceil(share));
      this.jq(`tripScore${name}Label`).text(`${Math.ceil(share)}%`);
    }

    this.ui('speedStyleIconDown')!.setVisible(report.getIsHasLargeAcc());
    this.ui('speedStyleIconUp')!.setVisible(!report.getIsHasLargeAcc());
    this.jq('accLabel').text(report.getAccScoreCount());
    this.jq('drgLabel').text(report.getDrgScoreCount());
    this.jq('sideLabel').text(report.getSideScoreCount());
    this.jq('speedLabel').text(report.getSpeedScoreCount());
  }
}

export type IScoringPeriodReportControl = ScoringPeriodReportControl;
