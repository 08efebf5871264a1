import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import type { TrackerCrmStatusControl } from '#core/ui/records/TrackerCrmStatusControl';
import type { TrackerStatusCrmControl } from '#core/ui/records/TrackerStatusCrmControl';
import { TrackerPage } from '#products/corvane/ui/trackers/TrackerPage';

/** The screen with what the account service tells of the selected vehicle's sensors: now, and noted earlier. */
export class VehicleSensors extends TrackerPage<TrackerCrmStatusControl> {
  static {
    Classes.createClass(VehicleSensors, 'products.corvane.ui.VehicleSensors');
  }

  override doActivate(move: PageMove): Outcome {
    return super.doActivate(move).done(() => this.getLive().load());
  }

  override doDeactivate(): void {
    this.getLive().close();
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    super.onTrackerChanged(tracker);
    if (tracker) this.getLive().load();
  }

  protected override getControl(): TrackerCrmStatusControl {
    return this.ui<TrackerCrmStatusControl>('trackerCrmStatusControl')!;
  }

  private getLive(): TrackerStatusCrmControl {
    return this.ui<TrackerStatusCrmControl>('trackerStatusCrmControl')!;
  }
}
