import { Classes } from '#core/system/Classes';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import type { List } from '#core/ui/common/List';
import type { TrackerEventListControl } from '#core/ui/trackers/TrackerEventListControl';
import { showEvent } from './showEvent';
import { TrackerPage } from './TrackerPage';

/** The screen with what happened to the selected tracker in the last 24 hours. A tap shows where it was. */
export class TrackerEventList extends TrackerPage<TrackerEventListControl> {
  static {
    Classes.createClass(TrackerEventList, 'products.corvane.ui.TrackerEventList');
  }

  override onCreated(): void {
    super.onCreated();
    const list = this.getControl().ui<List<IEventLog>>('list')!;
    list.onChosen((event) => showEvent(event, this));
  }
}

export type ITrackerEventList = TrackerEventList;
