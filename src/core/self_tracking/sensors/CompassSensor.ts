import { Classes } from '#core/system/Classes';
import { getMotion } from '#platform/motion';
import type { HeadingReading, ICompassSensor } from './ISensor';
import { PeriodicSensor } from './PeriodicSensor';

/** Where the phone's top points. */
export class CompassSensor extends PeriodicSensor implements ICompassSensor {
  static {
    Classes.createClass(CompassSensor, 'core.self_tracking.sensors.CompassSensor');
  }

  private m_heading: HeadingReading | null = null;

  getHeading(): HeadingReading | null {
    return this.m_heading;
  }

  __setHeading(heading: HeadingReading): void {
    this.m_heading = heading;
  }

  protected listen(): () => void {
    return getMotion().watchHeading(
      this.m_frequency,
      (reading) => this.__setHeading(reading),
      (code) => this.fail(code, `Error getting heading: ${code}`),
    );
  }
}
