import { type Outcome, rejected } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { TrackerCommandListControl } from '#core/ui/trackers/TrackerCommandListControl';

/** The screen with the commands that the selected tracker knows. */
export class TrackerCommandList extends Page {
  static {
    Classes.createClass(TrackerCommandList, 'products.corvane.ui.TrackerCommandList');
  }

  override doActivate(move: PageMove): Outcome {
    const list = this.getList();
    if (!list.getTracker()) return rejected();
    list.load();
    return super.doActivate(move);
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.getList().load();
  }

  private getList(): TrackerCommandListControl {
    return this.ui<TrackerCommandListControl>('trackerCommandListControl')!;
  }
}

export type ITrackerCommandList = TrackerCommandList;
