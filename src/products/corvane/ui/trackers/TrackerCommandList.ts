import { Classes } from '#core/system/Classes';
import type { TrackerCommandListControl } from '#core/ui/trackers/TrackerCommandListControl';
import { TrackerPage } from './TrackerPage';

/** The screen with the commands that the selected tracker knows. */
export class TrackerCommandList extends TrackerPage {
  static {
    Classes.createClass(TrackerCommandList, 'products.corvane.ui.TrackerCommandList');
  }

  protected override getControl(): TrackerCommandListControl {
    return this.ui<TrackerCommandListControl>('trackerCommandListControl')!;
  }
}

export type ITrackerCommandList = TrackerCommandList;
