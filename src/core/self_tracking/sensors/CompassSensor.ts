import { Classes } from '#core/system/Classes';
import { getMotion } from '#platform/motion';
import type { HeadingReading, ICompassSensor } from './ISensor';
import { PeriodicSensor } from './PeriodicSensor';

/** The codes by which its log tells of failures. */
export const CompassError = { COMPASS_INTERNAL_ERR: 0, COMPASS_NOT_SUPPORTED: 20 } as const;

const CODES = {
  refused: CompassError.COMPASS_INTERNAL_ERR,
  missing: CompassError.COMPASS_NOT_SUPPORTED,
};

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
      (reason) => this.fail(reason, `Error getting heading: ${CODES[reason]}`),
    );
  }
}
