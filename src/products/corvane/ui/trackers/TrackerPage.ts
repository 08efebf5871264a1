import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { ListPage } from '#core/ui/common/more/ListPage';
import type { TrackerListControl } from '#core/ui/trackers/TrackerListControl';

type Control = Pick<TrackerListControl<never>, 'getTracker' | 'load'> & BaseUIControl;

/** A screen with a list about the selected tracker. */
export abstract class TrackerPage<C extends Control = Control> extends ListPage<C> {
  static {
    Classes.createClass(TrackerPage, 'products.corvane.ui.TrackerPage');
  }

  protected override getTopic(): unknown {
    return this.getControl().getTracker();
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.getControl().load();
  }
}
