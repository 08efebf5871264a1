import { WatchHelper } from '#core/helpers/WatchHelper';
import { alongAxes } from '#core/self_tracking/AxisTypes';
import { Classes } from '#core/system/Classes';
import { BaseSensor, type SensorOptions } from './BaseSensor';
import type { AccelerationReading, IAccelerometerSensor } from './ISensor';

/** The share of a new reading in what is taken for gravity. */
const SHARE = 0.2;

/** The acceleration along the phone's axes without that of gravity: it follows the accelerometer by itself. */
export class LinearAccelerometerSensor extends BaseSensor {
  static {
    Classes.createClass(LinearAccelerometerSensor, 'core.self_tracking.sensors.LinearAccelerometerSensor');
  }

  protected m_accelerometerSensor!: IAccelerometerSensor;
  private m_3dPoint: AccelerationReading | null = null;
  private readonly m_gravity = { x: 0, y: 0, z: 0 };

  override construct(options?: SensorOptions): void {
    super.construct(options);
    WatchHelper.addWatch('get3DPoint', this.m_accelerometerSensor, () => this.onAcceleration());
  }

  get3DPoint(): AccelerationReading | null {
    return this.m_3dPoint;
  }

  __set3DPoint(point: AccelerationReading): void {
    this.m_3dPoint = point;
  }

  private onAcceleration(): void {
    const { timestamp, ...felt } = this.m_accelerometerSensor.get3DPoint()!;
    const clear = alongAxes((axis) => {
      this.m_gravity[axis] += SHARE * (felt[axis] - this.m_gravity[axis]);
      return felt[axis] - this.m_gravity[axis];
    });
    this.__set3DPoint({ ...clear, timestamp });
  }
}
