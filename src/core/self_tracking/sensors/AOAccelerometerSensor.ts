import { ExponentialMA } from '#core/algo/ExponentialMA';
import type { IGeoLocationPoint } from '#core/geo/IGeoLocationPoint';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Physics } from '#core/math/Physics';
import { AXES, alongAxes } from '#core/self_tracking/AxisTypes';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import { Classes } from '#core/system/Classes';
import { now } from '#platform/clock';
import { type AOAccelerometerSensorState, AOAccelerometerSensorStates } from './AOAccelerometerSensorStates';
import type { SensorOptions } from './BaseSensor';
import type { AccelerationReading, IAccelerometerSensor, IAOAccelerometerSensor, Point3D } from './ISensor';
import { SwitchedSensor } from './SwitchedSensor';

/** A reading that differs by no more from gravity, in m/s², is taken for gravity alone. */
const GRAVITY_TOLERANCE = 0.1;

/** Hard braking: from one fix to the next the speed falls by so many km/h, and to this share of it. */
const BRAKING_CHANGE = 30;
const BRAKING_SHARE = 0.5;

/** How many times the car has to brake hard until its front is known. */
const NEEDED_BRAKINGS = 3;

const makeAverages = () => ({ x: new ExponentialMA(5), y: new ExponentialMA(5), z: new ExponentialMA(5) });

const getLength = ({ x, y, z }: Point3D): number => Math.hypot(x, y, z);

/**
 * The acceleration along the car's own axes, however the phone lies in it. Where below is, gravity tells; where
 * the front is, it learns from hard braking.
 */
export class AOAccelerometerSensor extends SwitchedSensor implements IAOAccelerometerSensor {
  static {
    Classes.createClass(AOAccelerometerSensor, 'core.self_tracking.sensors.AOAccelerometerSensor');
  }

  /** How far in time a fix may be from the acceleration that belongs to it, in milliseconds. */
  static readonly POSITION_ACC_TIMEOUT = 1000;

  protected m_accelerometerSensor!: IAccelerometerSensor;
  protected m_selfTracker!: ISelfTracker;

  private m_state: AOAccelerometerSensorState = AOAccelerometerSensorStates.NONE;
  private m_point: Point3D | null = null;
  private m_angles: Point3D | null = null;

  /** The latest reading without gravity. */
  private m_lastClearAccPoint: AccelerationReading | null = null;
  private readonly m_gravity = makeAverages();
  private readonly m_brakingAngles = makeAverages();
  /** On which side of each axis the front lay at the last braking. */
  private m_brakingSigns: Point3D = { x: 0, y: 0, z: 0 };
  private m_lastPos: IGeoLocationPoint | null = null;
  /** How far the phone's time was from that of the last fix: a fix may bear the time of the satellites. */
  private m_clockDifference = 0;

  override construct(options?: SensorOptions): void {
    super.construct(options);
    const onAcceleration = () => this.handleAcceleration(this.m_accelerometerSensor.get3DPoint()!);
    WatchHelper.addWatch('get3DPoint', this.m_accelerometerSensor, onAcceleration);
  }

  getState(): AOAccelerometerSensorState {
    return this.m_state;
  }

  __setState(state: AOAccelerometerSensorState): void {
    this.m_state = state;
  }

  get3DPoint(): Point3D | null {
    return this.m_point;
  }

  __set3DPoint(point: Point3D | null): void {
    this.m_point = point;
  }

  getAngles(): Point3D | null {
    return this.m_angles;
  }

  __setAngles(angles: Point3D | null): void {
    this.m_angles = angles;
  }

  /** Forgets all that was learnt. */
  clear(): void {
    for (const axis of AXES) {
      this.m_gravity[axis].clear();
      this.m_brakingAngles[axis].clear();
    }
    this.m_lastClearAccPoint = null;
    this.__setState(AOAccelerometerSensorStates.NONE);
    this.__set3DPoint(null);
    this.__setAngles(null);
  }

  protected listen(): () => void {
    const onPos = () => this.handlePos();
    this.__setState(AOAccelerometerSensorStates.PREPARING);
    WatchHelper.addWatch('setPos', this.m_selfTracker, onPos);
    return () => {
      WatchHelper.removeWatch('setPos', this.m_selfTracker, onPos);
      this.clear();
    };
  }

  /** Gravity is learnt also while the sensor is switched off. */
  private handleAcceleration(felt: AccelerationReading): void {
    felt.timestamp = now();
    const gravity = this.m_gravity;
    if (Math.abs(Physics.GRAVITY_ACC - getLength(felt)) <= GRAVITY_TOLERANCE)
      for (const axis of AXES) gravity[axis].process(felt[axis]);
    if (!gravity.x.getIsReady()) return;
    const clear = alongAxes((axis) => felt[axis] - gravity[axis].getLast()!);
    this.m_lastClearAccPoint = { ...clear, timestamp: felt.timestamp };
    if (this.m_brakingAngles.x.getProcessedCount() >= NEEDED_BRAKINGS) this.publish(clear);
  }

  private publish(clear: Point3D): void {
    const signs = this.m_brakingSigns;
    const angles = alongAxes((axis) => this.m_brakingAngles[axis].getLast()!);
    const along = alongAxes((axis) => signs[axis] * Math.cos(angles[axis]) * clear[axis]);
    if (this.m_state !== AOAccelerometerSensorStates.READY)
      this.__setState(AOAccelerometerSensorStates.READY);
    this.__set3DPoint({ x: -along.y, y: along.x, z: along.z });
    const turned = alongAxes((axis) => -signs[axis] * angles[axis]);
    this.__setAngles({ x: turned.y, y: turned.x, z: turned.z });
  }

  private handlePos(): void {
    if (!this.m_selfTracker.isHasPos()) return;
    const [older, newer] = [this.m_lastPos, this.m_selfTracker.getPos()!];
    const time = newer.timestamp! + this.m_clockDifference;
    this.m_lastPos = newer;
    this.m_clockDifference = now() - newer.timestamp!;
    const clear = this.m_lastClearAccPoint;
    if (!older || !clear || !isBraking(older, newer)) return;
    const length = getLength(clear);
    const distance = Math.abs(time - clear.timestamp);
    if (distance > AOAccelerometerSensor.POSITION_ACC_TIMEOUT || !length) return;
    for (const axis of AXES) this.m_brakingAngles[axis].process(Math.acos(Math.abs(clear[axis]) / length));
    this.m_brakingSigns = alongAxes((axis) => Math.sign(clear[axis]));
  }
}

/** A fix without a speed is no sign of braking. */
function isBraking({ speed: before }: IGeoLocationPoint, { speed: after }: IGeoLocationPoint): boolean {
  if (typeof before !== 'number' || typeof after !== 'number') return false;
  return before - after >= BRAKING_CHANGE && after / before <= BRAKING_SHARE;
}
