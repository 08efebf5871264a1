import { Classes } from '#core/system/Classes';
import type { TrackerStatusGroupControl } from '#core/ui/trackers/TrackerStatusGroupControl';
import { TrackerPage } from './TrackerPage';

/** The screen with the sensors of the selected tracker. */
export class TrackerStatus extends TrackerPage {
  static {
    Classes.createClass(TrackerStatus, 'products.corvane.ui.TrackerStatus');
  }

  protected override getControl(): TrackerStatusGroupControl {
    return this.ui<TrackerStatusGroupControl>('trackerStatusControl')!;
  }
}

export type ITrackerStatus = TrackerStatus;
