import { type Outcome, resolved } from '#core/base/Deferred';
import type { Advise, ScoreGroup } from '#core/scoring/report/readDriving';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import type { ScoringReportControl } from '#core/ui/scoring/ScoringReportControl';
import { writeWhole } from '#core/utils/writeWhole';
import { TrackerPage } from '#products/corvane/ui/trackers/TrackerPage';

/**
 * The screen with the report of driving. It begins with all the time at each visit, but goes on with what was
 * chosen for whoever only had to enter his PIN.
 */
export class ScoringReport extends TrackerPage<ScoringReportControl> {
  static {
    Classes.createClass(ScoringReport, 'products.corvane.ui.ScoringReport');
  }

  /** Here the points of each part stand, not its share. */
  override onCreated(): void {
    super.onCreated();
    const control = this.getControl();
    control.ui<List<ScoreGroup>>('list')!.setRenderer(({ name, impact, scoreValue }, $row) => {
      $row.find('#nameLabel').text(name);
      $row.find('#impactLabel').text(writeWhole(impact));
      $row.find('#tripScoreLabel').text(writeWhole(scoreValue));
    });
    control.ui<List<Advise>>('listAdvises')!.setRenderer(({ comment, impact }, $row) => {
      $row.find('#commentAdviseLabel').text(comment);
      $row.find('#impactAdviseLabel').text(writeWhole(impact));
    });
  }

  override doActivate(move: PageMove): Outcome {
    if (!this.isReturn(move)) return super.doActivate(move);
    this.getControl().reload();
    return resolved();
  }
}

export type IScoringReport = ScoringReport;
