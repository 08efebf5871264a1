import type { IGeoLocationPoint } from '#core/geo/IGeoLocationPoint';
import type { SelfTrackerDump } from './SelfTrackerDump';
import type {
  IAccelerometerSensor,
  IAOAccelerometerSensor,
  ICompassSensor,
  IOrientationSensor,
  ISensor,
} from './sensors/ISensor';

/** The phone itself as a tracker. */
export interface ISelfTracker {
  getImei(): string;
  getAccelerometerSensor(): IAccelerometerSensor;
  /** It follows the accelerometer by itself. */
  getLinearAccelerometerSensor(): Pick<IAccelerometerSensor, 'get3DPoint'>;
  getAOAccelerometerSensor(): IAOAccelerometerSensor;
  getOrientationSensor(): IOrientationSensor;
  getCompassSensor(): ICompassSensor;
  /** All that are switched on and off. */
  getSensors(): ISensor[];

  // Several may need position and sensors at a time: what one has switched on, he switches off again, and the
  // last one ends it.
  startWatchPos(): void;
  stopWatchPos(): void;
  startSensors(sensors: readonly ISensor[]): void;
  stopSensors(sensors: readonly ISensor[]): void;
  /** Switches on again what has failed while somebody needed it. */
  retrySensors(): void;

  /** What it measures at this moment. */
  getDump(): SelfTrackerDump;
  getPos(): IGeoLocationPoint | null;
  /** Called once for each position: who follows the phone watches it. */
  setPos(pos: IGeoLocationPoint): void;
  isHasPos(): boolean;
}
