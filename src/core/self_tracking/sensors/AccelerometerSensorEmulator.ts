import { Physics } from '#core/math/Physics';
import { Classes } from '#core/system/Classes';
import { cancel, every, now } from '#platform/clock';
import { AccelerometerSensor } from './AccelerometerSensor';

const QUIET_READINGS = 100;
const STEP = 0.1;

/** A phone that lies still for a while, then is pushed ever harder. */
export class AccelerometerSensorEmulator extends AccelerometerSensor {
  static {
    Classes.createClass(
      AccelerometerSensorEmulator,
      'core.self_tracking.sensors.AccelerometerSensorEmulator',
    );
  }

  /** All emulators go on with one push. */
  private static s_count = 0;
  private static s_push = 0;

  protected override listen(): () => void {
    const timer = every(this.m_frequency, () => {
      const isQuiet = AccelerometerSensorEmulator.s_count++ < QUIET_READINGS;
      const y = AccelerometerSensorEmulator.s_push;
      if (!isQuiet) AccelerometerSensorEmulator.s_push += STEP;
      this.__set3DPoint({ x: 0, y, z: Physics.GRAVITY_ACC, timestamp: now() });
    });
    return () => cancel(timer);
  }
}
