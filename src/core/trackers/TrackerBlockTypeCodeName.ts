import { Classes } from '#core/system/Classes';
import type { ITracker } from './ITracker';

/** The models of trackers, by the names that the server uses. */
export class TrackerBlockTypeCodeName {
  static {
    Classes.createClass(TrackerBlockTypeCodeName, 'core.trackers.TrackerBlockTypeCodeName');
  }

  static readonly KELT_R7 = 'KeltR7';
  static readonly KELT_R46 = 'KeltR46';
  static readonly KELT_R52 = 'KeltR52';
  static readonly KELT_KX38 = 'KeltKX38';

  /** Whether the tracker is one that the phone reaches over Bluetooth. */
  static isTrackerR7(tracker: Pick<ITracker, 'getBlockTypeCodeName'>): boolean {
    return tracker.getBlockTypeCodeName() === TrackerBlockTypeCodeName.KELT_R7;
  }
}
