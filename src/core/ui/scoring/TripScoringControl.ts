import type { Outcome } from '#core/base/Deferred';
import type { HashTableCollection } from '#core/collections/HashTableCollection';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import type { ScorePeriodReportCrm } from '#core/scoring/crm/ScorePeriodReportCrm';
import { getScoreColor } from '#core/scoring/getScoreColor';
import type { ScoreReportCrm } from '#core/scoring/report/ScoreReportCrm';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { Dial } from '#core/ui/common/more/Dial';
import { PagedListControl } from '#core/ui/common/more/PagedListControl';
import { tellLoadFailure } from '#core/ui/common/tellFailure';
import { writeWhole } from '#core/utils/writeWhole';

/** How well the selected vehicle was driven: the score of all trips, whether it gets better, and each trip. */
export class TripScoringControl extends PagedListControl<ScoreDetailsCrm> {
  static {
    Classes.createClass(TripScoringControl, 'core.ui.TripScoringControl');
  }

  static readonly HISTORY_TRIPS_COUNT: number = 5;
  static readonly HISTORY_TRIPS_COUNT_LIMIT: number = 50;

  static {
    Consts.copyTo(TripScoringControl);
  }

  private m_tracker: ITracker | null = null;

  override onCreated(): void {
    super.onCreated();
    this.ui('reloadButton')!.on('vclick', () => this.load());
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  /** Another vehicle takes everything off the page, until it is loaded. */
  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.clear();
    this.fillAdvice();
    this.fillDynamic();
  }

  override load(): Outcome<unknown[], RequestFailure> {
    this.loadTotalScoring();
    this.loadPeriodsMonthScoring();
    return super.load();
  }

  loadTotalScoring(): void {
    const manager = appDomain.app.getScoreReportManager();
    const load = manager.loadContractStatistics();
    load.done(() => this.fillAdvice(manager.getScoreReport()));
    tellLoadFailure(this, load);
  }

  loadPeriodsMonthScoring(): void {
    const manager = appDomain.app.getScorePeriodReportManager();
    const load = manager.load(2, consts.PERIOD_TYPES.MONTH_CALENDAR);
    load.done((report) => this.fillDynamic(report));
    tellLoadFailure(this, load);
  }

  protected override getItems(): HashTableCollection<ScoreDetailsCrm> {
    return getScore().getDetails();
  }

  protected override getTime(trip: ScoreDetailsCrm): number {
    return trip.getTimeEnd().getTime() || 0;
  }

  protected override getCounts(): { count: number; limit: number } {
    return {
      count: TripScoringControl.HISTORY_TRIPS_COUNT,
      limit: TripScoringControl.HISTORY_TRIPS_COUNT_LIMIT,
    };
  }

  protected override request(offset: number, count: number): Outcome<unknown[], RequestFailure> {
    return getScore().loadDetails(count, undefined, undefined, !offset);
  }

  private fillAdvice(report?: ScoreReportCrm): void {
    const score = report?.getScore();
    const kilometres = (report?.getMileage() ?? 0) / 1000;
    const distance = report && Strings.get('FORMAT_DIST_KM_MILE', kilometres);
    this.jq('mileageValueLabel').text(distance ?? '');
    this.jq('tripsCountValueLabel').text(report?.getTrips() ?? '');
    this.jq('totalScoreValueLabel').text(writeWhole(score));
    this.ui<Dial>('totalScoring')!.setValue(score);
    // The service may write a figure as a text.
    this.jq('totalScoringContainer').attr('data-color', Number(score) ? getScoreColor(score!) : 'default');
  }

  /** Two months can be compared when there were trips in both. */
  private fillDynamic(report?: ScorePeriodReportCrm): void {
    const [score, lastScore] = [report?.getCurScore(), report?.getPrevScore()];
    const isBetter = Number(score) > Number(lastScore);
    const $arrow = this.jq('dynamicsContainer').attr('data-dynamics', isBetter ? 'up' : 'down');
    $arrow.attr('aria-label', Strings.get(isBetter ? 'SCORE_BETTER' : 'SCORE_NOT_BETTER'));
    this.ui('dynamicsRow')!.setVisible(Boolean(score && lastScore));
  }
}

const getScore = () => appDomain.app.getTripScoreManager().getOrCreateScore();

export type ITripScoringControl = TripScoringControl;
