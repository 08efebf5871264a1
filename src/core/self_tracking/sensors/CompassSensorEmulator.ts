import { Classes } from '#core/system/Classes';
import { cancel, every, now } from '#platform/clock';
import { CompassSensor } from './CompassSensor';

/** A compass that points anywhere. */
export class CompassSensorEmulator extends CompassSensor {
  static {
    Classes.createClass(CompassSensorEmulator, 'core.self_tracking.sensors.CompassSensorEmulator');
  }

  protected override listen(): () => void {
    const timer = every(this.m_frequency, () => {
      const angle = Math.random() * 360;
      const headings = { magneticHeading: angle, trueHeading: angle };
      this.__setHeading({ ...headings, headingAccuracy: 0.1, timestamp: now() });
    });
    return () => cancel(timer);
  }
}
