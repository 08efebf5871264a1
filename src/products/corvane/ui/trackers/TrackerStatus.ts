import { Classes } from '#core/system/Classes';
import { TrackerPage } from './TrackerPage';

/** The screen with the sensors of the selected tracker. */
export class TrackerStatus extends TrackerPage {
  static {
    Classes.createClass(TrackerStatus, 'products.corvane.ui.TrackerStatus');
  }
}

export type ITrackerStatus = TrackerStatus;
