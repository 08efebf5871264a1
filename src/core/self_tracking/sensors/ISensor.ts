import type { Point3D } from '#core/self_tracking/AxisTypes';
import type {
  AccelerationReading,
  HeadingReading,
  MotionFailure,
  OrientationReading,
} from '#platform/MotionSource';
import type { AOAccelerometerSensorState } from './AOAccelerometerSensorStates';
import type { SensorType } from './SensorTypes';

export type { AccelerationReading, HeadingReading, OrientationReading, Point3D };

/** A sensor of the phone. It tells of a reading by a call of its setter: watch the getter (`get3DPoint`). */
export interface ISensor {
  getType(): SensorType | null;
  /** Whether it is switched on. */
  getWatch(): boolean;
  setWatch(isOn: boolean): void;
  /** Why it has switched itself off. */
  getError(): MotionFailure | undefined;
}

/** One whose readings come in a period of its own, which is called its frequency and stands in milliseconds. */
interface IPeriodicSensor extends ISensor {
  getFrequency(): number;
  setFrequency(period: number): void;
}

export interface IAccelerometerSensor extends IPeriodicSensor {
  get3DPoint(): AccelerationReading | null;
}

export interface ICompassSensor extends IPeriodicSensor {
  getHeading(): HeadingReading | null;
}

export interface IOrientationSensor extends ISensor {
  getOrientation(): OrientationReading | null;
}

/** The acceleration along the car's axes, however the phone lies in it. */
export interface IAOAccelerometerSensor extends ISensor {
  getState(): AOAccelerometerSensorState;
  get3DPoint(): Point3D | null;
  /** In radians. */
  getAngles(): Point3D | null;
}
