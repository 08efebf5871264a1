import { type Outcome, rejected } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { TrackerListControl } from '#core/ui/trackers/TrackerListControl';

/** A screen with a list about the selected tracker, which is loaded at every visit. */
export abstract class TrackerPage extends Page {
  static {
    Classes.createClass(TrackerPage, 'products.corvane.ui.TrackerPage');
  }

  protected abstract getControl(): Pick<TrackerListControl<never>, 'getTracker' | 'load'>;

  override doActivate(move: PageMove): Outcome {
    const control = this.getControl();
    if (!control.getTracker()) return rejected();
    control.load();
    return super.doActivate(move);
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.getControl().load();
  }
}
