import { Classes } from '#core/system/Classes';
import { cancel, every } from '#platform/clock';
import { OrientationSensor } from './OrientationSensor';

const PERIOD = 100;

const anyAngle = (): number => Math.random() * 360;

/** A phone that lies anyhow. */
export class OrientationSensorEmulator extends OrientationSensor {
  static {
    Classes.createClass(OrientationSensorEmulator, 'core.self_tracking.sensors.OrientationSensorEmulator');
  }

  protected override listen(): () => void {
    const turn = () => this.__setOrientation({ alpha: anyAngle(), beta: anyAngle(), gamma: anyAngle() });
    const timer = every(PERIOD, turn);
    return () => cancel(timer);
  }
}
