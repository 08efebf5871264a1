import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import type { IPage } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import type { TrackerEventListControl } from '#core/ui/trackers/TrackerEventListControl';
import { TrackerPage } from './TrackerPage';

/** The page that can show where an event happened. */
interface EventMap extends IPage {
  showEventLog(event: IEventLog): void;
}

/** The screen with what happened to the selected tracker in the last 24 hours. A tap shows where it was. */
export class TrackerEventList extends TrackerPage {
  static {
    Classes.createClass(TrackerEventList, 'products.corvane.ui.TrackerEventList');
  }

  override onCreated(): void {
    super.onCreated();
    const list = this.getControl().ui<List<IEventLog>>('list')!;
    list.addCBSelectedItem((event) => this.onEventSelected(event));
  }

  private onEventSelected(event: IEventLog | undefined): void {
    if (!event) return;
    if (event.getPositionId() && event.getGeoPos()) {
      (this.findPageContainer()?.getPage('mapPage') as EventMap | undefined)?.showEventLog(event);
      this.goToPage('mapPage');
    } else appDomain.app.getUIManager().alert(Strings.get('POSITION_UNKNOWN'), Strings.get('ATTENTION'));
  }

  protected override getControl(): TrackerEventListControl {
    return this.ui<TrackerEventListControl>('trackerEventListControl')!;
  }
}

export type ITrackerEventList = TrackerEventList;
