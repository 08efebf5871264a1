import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { RecordLayer, type RecordViewOptions } from '#core/layers/google/RecordLayer';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ITracker } from '#core/trackers/ITracker';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { TrackerView } from './TrackerView';

/** All vehicles of the user on the map. They are watched only while the layer is visible. */
export class TrackerLayer extends RecordLayer<ITracker, TrackerView, ITrackerManager> {
  static {
    Classes.createClass(TrackerLayer, 'core.layers.trackers.google.TrackerLayer');
  }

  getName(): string {
    return Strings.get('TRACKERS');
  }

  override setVisible(visible: boolean): void {
    super.setVisible(visible);
    for (const view of this.m_views.toArray()) view.setWatching(visible);
    if (visible) this.draw();
  }

  protected override isFollowed(view: Element): boolean {
    return view === this.m_views.getItem(appDomain.app.getTracker()?.getImei() ?? '')?.get$Dom()[0];
  }

  protected getRecords(manager: ITrackerManager): IHashTableCollection<ITracker> {
    return manager.getTrackers();
  }

  protected getRecordId(tracker: ITracker): string {
    return tracker.getImei();
  }

  protected createView(options: RecordViewOptions<ITracker>): TrackerView {
    const view = create(TrackerView, { ...options });
    view.setWatching(this.m_visible);
    return view;
  }
}

export type ITrackerLayer = TrackerLayer;
