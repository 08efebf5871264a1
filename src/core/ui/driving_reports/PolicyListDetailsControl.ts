/*
 * Draws one score period into the labels and the dial of its template. A caller hands over the
 * period with `setPeriod` and then calls `fill`, which does all the drawing; setting a period
 * alone changes nothing on the screen. The tracker is merely kept for whoever asks for it.
 */
import { Strings } from '#core/resources/Strings';
import { getScoreColor } from '#core/scoring/getScoreColor';
import type { ScorePeriod } from '#core/scoring/report/ScorePeriod';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Dial } from '#core/ui/common/more/Dial';
import { writeWhole } from '#core/utils/writeWhole';

/** One period of a vehicle's policy: its score, its tariff, and how much of the distance is left. */
export class PolicyListDetailsControl extends BaseUIControl {
  static {
    Classes.createClass(PolicyListDetailsControl, 'core.ui.PolicyListDetailsControl');
  }

  private m_tracker: ITracker | null = null;
  private m_period?: ScorePeriod;

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    this.m_tracker = tracker;
  }

  /** Takes the period that `fill` shows. */
  setPeriod(period: ScorePeriod): void {
    this.m_period = period;
  }

  fill(): void {
    // A period must have been set before, as the `!` checks nothing at run time.
    const period = this.m_period!;
    const score = period.getTotalScore();
    this.jq('totalScoringContainer').attr('data-color', getScoreColor(score));
    this.jq('totalScoringReportLabel').text(writeWhole(score));
    this.ui<Dial>('totalScoring')!.setValue(score);
    this.jq('ratePlanLabel').text(period.getPeriodRate() ?? '');
    this.jq('homeRegionLabel').text(period.getHomeRegion() ?? '');
    this.jq('startPeriodLabel').text(Strings.get('DATE_FORMAT', period.getStartPeriod()));
    this.jq('endPeriodLabel').text(Strings.get('DATE_FORMAT', period.getEndPeriod()));
    // A missing limit becomes 0, which `fillMileage` takes as no limit.
    this.fillMileage(period.getMileage() ?? 0, period.getMileageLimit() ?? 0);
  }

  /** Takes metres, and the limit in kilometres. What is too much stands apart. */
  private fillMileage(mileage: number, limit: number): void {
    // With 12,500,000 metres and a limit of 12,000, the excess is 12,500 - 12,000 = 500
    // kilometres: the main label shows the limit and the other one the 500. At exactly 12,000 the
    // excess is 0 and nothing is over.
    const excess = mileage / 1000 - limit;
    const isOver = limit > 0 && excess > 0;
    this.jq('mileageValueLabel').text(
      isOver ? Strings.get('FORMAT_DIST_KM_MILE', limit) : Strings.get('FORMAT_DIST', mileage),
    );
    // Emptied when nothing is over, so that no excess stays from an earlier period.
    this.jq('overMileageValueLabel').text(isOver ? `+ ${Strings.get('FORMAT_DIST_KM_MILE', excess)}` : '');
    this.ui('overMileage')!.setVisible(isOver);
  }
}

export type IPolicyListDetailsControl = PolicyListDetailsControl;
