import { Log, type TaggedLogger } from '#core/debug/Log';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import { Classes } from '#core/system/Classes';
import type { IAccelerometerSensor } from './ISensor';
import type { SensorType } from './SensorTypes';

export interface SensorOptions {
  type?: SensorType;
  // For those that work with the readings of others.
  accelerometerSensor?: IAccelerometerSensor;
  selfTracker?: ISelfTracker;
}

/** What all sensors of the phone have in common. */
export abstract class BaseSensor {
  static {
    Classes.createClass(BaseSensor, 'core.self_tracking.sensors.BaseSensor');
  }

  declare readonly shortClassName: string;

  protected m_type: SensorType | null = null;
  protected m_log!: TaggedLogger;

  construct(options?: SensorOptions): void {
    this.m_log = Log.createTaggedLogger(this.getTag());
    Classes.addMembers(this, options);
  }

  /** Stands in its lines of the log, and before the keys of its settings. */
  getTag(): string {
    return this.shortClassName;
  }

  getType(): SensorType | null {
    return this.m_type;
  }
}
