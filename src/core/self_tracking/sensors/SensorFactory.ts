import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { AccelerometerSensor } from './AccelerometerSensor';
import { AOAccelerometerSensor } from './AOAccelerometerSensor';
import type { BaseSensor, SensorOptions } from './BaseSensor';
import { CompassSensor } from './CompassSensor';
import { LinearAccelerometerSensor } from './LinearAccelerometerSensor';
import { OrientationSensor } from './OrientationSensor';

const SENSORS = {
  ACCELEROMETER: AccelerometerSensor,
  LINEAR_ACCELEROMETER: LinearAccelerometerSensor,
  AUTO_ORIENTATING_ACCELEROMETER: AOAccelerometerSensor,
  ORIENTATION: OrientationSensor,
  COMPASS: CompassSensor,
};

type Sensors = { [Type in keyof typeof SENSORS]: InstanceType<(typeof SENSORS)[Type]> };

/** Makes the sensors of the phone by their types. */
export class SensorFactory {
  static {
    Classes.createClass(SensorFactory, 'core.self_tracking.sensors.SensorFactory');
  }

  static createInstance<Type extends keyof Sensors>(params: SensorOptions & { type: Type }): Sensors[Type] {
    return create<BaseSensor>(SENSORS[params.type], params) as Sensors[Type];
  }
}
