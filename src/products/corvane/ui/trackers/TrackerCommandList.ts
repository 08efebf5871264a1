import { Classes } from '#core/system/Classes';
import { TrackerPage } from './TrackerPage';

/** The screen with the commands that the selected tracker knows. */
export class TrackerCommandList extends TrackerPage {
  static {
    Classes.createClass(TrackerCommandList, 'products.corvane.ui.TrackerCommandList');
  }
}

export type ITrackerCommandList = TrackerCommandList;
