import { Classes } from '#core/system/Classes';
import { getMotion } from '#platform/motion';
import type { IOrientationSensor, OrientationReading } from './ISensor';
import { SwitchedSensor } from './SwitchedSensor';

/** How the phone is turned. Its readings come as the phone sends them. */
export class OrientationSensor extends SwitchedSensor implements IOrientationSensor {
  static {
    Classes.createClass(OrientationSensor, 'core.self_tracking.sensors.OrientationSensor');
  }

  private m_orientation: OrientationReading | null = null;

  getOrientation(): OrientationReading | null {
    return this.m_orientation;
  }

  __setOrientation(orientation: OrientationReading): void {
    this.m_orientation = orientation;
  }

  protected listen(): () => void {
    return getMotion().watchOrientation(
      (reading) => this.__setOrientation(reading),
      (reason) => this.fail(reason, 'Orientation event is not supported'),
    );
  }
}
