import { Classes } from '#core/system/Classes';
import { getMotion } from '#platform/motion';
import type { AccelerationReading, IAccelerometerSensor } from './ISensor';
import { PeriodicSensor } from './PeriodicSensor';

/** What the phone feels along its own axes, gravity included. */
export class AccelerometerSensor extends PeriodicSensor implements IAccelerometerSensor {
  static {
    Classes.createClass(AccelerometerSensor, 'core.self_tracking.sensors.AccelerometerSensor');
  }

  private m_3dPoint: AccelerationReading | null = null;

  get3DPoint(): AccelerationReading | null {
    return this.m_3dPoint;
  }

  __set3DPoint(point: AccelerationReading): void {
    this.m_3dPoint = point;
  }

  protected listen(): () => void {
    return getMotion().watchAcceleration(
      this.m_frequency,
      (reading) => this.__set3DPoint(reading),
      (reason) => this.fail(reason, 'Error getting acceleration'),
    );
  }
}
