import type { GeoFix } from '#core/geo/IGeoLocationPoint';
import { Classes } from '#core/system/Classes';
import { now } from '#platform/clock';
import type { ISelfTracker } from './ISelfTracker';
import type { AccelerationReading, HeadingReading, OrientationReading, Point3D } from './sensors/ISensor';

const copy = <T extends object>(reading: T | null): T | null => reading && { ...reading };

/** What the phone measured at one moment. Later readings leave it as it is. */
export class SelfTrackerDump {
  static {
    Classes.createClass(SelfTrackerDump, 'core.self_tracking.SelfTrackerDump');
  }

  readonly timeStamp = now();
  readonly acc: { point: AccelerationReading | null };
  readonly linearAcc: { point: AccelerationReading | null };
  readonly aoAcc: { point: Point3D | null };
  readonly orientation: OrientationReading | null;
  readonly compass: { heading: HeadingReading | null };
  readonly pos: GeoFix | null;

  constructor(tracker: ISelfTracker) {
    this.acc = { point: copy(tracker.getAccelerometerSensor().get3DPoint()) };
    this.linearAcc = { point: copy(tracker.getLinearAccelerometerSensor().get3DPoint()) };
    this.aoAcc = { point: copy(tracker.getAOAccelerometerSensor().get3DPoint()) };
    this.orientation = copy(tracker.getOrientationSensor().getOrientation());
    this.compass = { heading: copy(tracker.getCompassSensor().getHeading()) };
    this.pos = copy(tracker.getPos());
  }
}
