import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { getScoreColor } from '#core/scoring/getScoreColor';
import type { Advise, ScoreGroup } from '#core/scoring/report/readDriving';
import type { ScoreReport } from '#core/scoring/report/ScoreReport';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Button } from '#core/ui/common/Button';
import type { List } from '#core/ui/common/List';
import type { Dial } from '#core/ui/common/more/Dial';
import { TrackerListControl } from '#core/ui/trackers/TrackerListControl';
import { writeWhole } from '#core/utils/writeWhole';

/** How the selected vehicle was driven, over all its time or lately: the score, what it is made of, and advice. */
export class ScoringReportControl extends TrackerListControl<ScoreReport> {
  static {
    Classes.createClass(ScoringReportControl, 'core.ui.ScoringReportControl');
  }

  static readonly DAYS_7 = 604_800;
  static readonly DAYS_30 = 2_592_000;

  private static readonly SPANS = [
    ['loadTotalDaysButton', undefined],
    ['load7DaysButton', ScoringReportControl.DAYS_7],
    ['load30DaysButton', ScoringReportControl.DAYS_30],
  ] as const;

  /** In seconds; all the time without one. */
  private m_span?: number;
  /** Words stand in the place of a total that there is not yet. */
  private m_hasMessage = false;

  override onCreated(): void {
    super.onCreated();
    for (const [id, span] of ScoringReportControl.SPANS) {
      this.ui(id)!.on('vclick', () => {
        if (span !== this.m_span) this.load(span);
      });
    }
    this.ui<List<ScoreGroup>>('list')!.setRenderer(({ name, impact, percentValue }, $row) => {
      $row.find('#nameLabel').text(name);
      $row.find('#impactLabel').text(writeWhole(impact));
      $row.find('#tripScoreContainer').attr('data-color', getScoreColor(percentValue));
      $row.find('#tripScoreLabel').text(`${percentValue}%`);
    });
    this.ui<List<Advise>>('listAdvises')!.setRenderer(({ comment, impact }, $row) => {
      $row.find('#commentAdviseLabel').text(comment);
      $row.find('#impactAdviseLabel').text(this.m_hasMessage ? '' : `+${writeWhole(impact)}`);
    });
  }

  /** Loads the last `span` seconds, or all. */
  override load(span?: number): Outcome<unknown[], RequestFailure> {
    this.m_span = span;
    for (const [id, seconds] of ScoringReportControl.SPANS) this.ui<Button>(id)!.setPressed(seconds === span);
    // What stands there may be of another time.
    this.clear();
    const tracker = this.getTracker()!;
    const manager = appDomain.app.getVehicleReportManager();
    return this.showLater(manager.load(tracker, span), () => {
      const report = manager.getScoreReport(tracker.getImei())!;
      return report.getTripsCount() || report.getMainMessageScore() ? [report] : [];
    });
  }

  override reload(): void {
    if (this.getTracker()) this.load(this.m_span);
  }

  protected override setItems([report]: readonly ScoreReport[] = []): void {
    this.ui('tripScoringContainer')!.setVisible(Boolean(report));
    if (report) this.fill(report);
  }

  private fill(report: ScoreReport): void {
    const score = report.getTotalScore();
    this.m_hasMessage = Boolean(report.getMainMessageScore());
    this.ui('totalScoringContainer')!.setVisible(!this.m_hasMessage);
    this.jq('totalScoringContainer').attr('data-color', getScoreColor(score));
    this.ui<Dial>('totalScoring')!.setValue(score);

    this.ui('mainMessageScoringContainer')!.setVisible(this.m_hasMessage);
    this.jq('mainMessageLabel').text(report.getMainMessageLabel() ?? '');
    this.jq('mainMessageValue').text(report.getMainMessageValue() ?? '');
    this.jq('mainMessageUnits').text(report.getMainMessageUnits() ?? '');

    const kilometres = Math.floor((report.getMileage() ?? 0) / 1000);
    this.jq('mileageValueLabel').text(Strings.get('FORMAT_DIST_KM_MILE', kilometres));
    this.jq('tripsCountValueLabel').text(report.getTripsCount() ?? '');
    this.ui<List<ScoreGroup>>('list')!.setDataProvider(report.getScoreGroup());
    this.ui<List<Advise>>('listAdvises')!.setDataProvider(report.getAdviseGroup());
  }
}

export type IScoringReportControl = ScoringReportControl;
