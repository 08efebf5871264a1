import type { GeoFix } from '#core/geo/IGeoLocationPoint';
import { HVMath } from '#core/math/HVMath';
import { Strings } from '#core/resources/Strings';
import type { Axis, AxisDirection } from '#core/self_tracking/AxisTypes';
import type {
  AccelerationReading,
  HeadingReading,
  OrientationReading,
  Point3D,
} from '#core/self_tracking/sensors/ISensor';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import type { IAccEventProps } from './AccEventProps';

/** What the phone measured at one moment, as it stands in the log: without what it can't tell. */
export interface SensorSet {
  acc?: AccelerationReading;
  /** The acceleration without gravity. */
  lAcc?: AccelerationReading;
  orient?: OrientationReading;
  compass?: HeadingReading;
  pos?: GeoFix;
  imei: string;
}

interface AccEventOptions {
  timestamp: Date;
  axisType: AxisDirection;
  /** In g. */
  axisValue: number;
  sensors?: SensorSet[];
  eventProps: IAccEventProps;
}

/** The place of a value among the sets of an event. */
interface Peak {
  value: number;
  index: number;
}

/** The car braked, sped up or cornered hard: what the phone measured from just before on. */
export class AccEvent {
  static {
    Classes.createClass(AccEvent, 'core.self_tracking.v1.AccEvent');
  }

  static readonly STARTED_EVENT_TEMPLATE =
    'Event started, Axis: {axisType}, Value: {axisValue}, Time: {time}';
  static readonly FINISHED_EVENT_TEMPLATE =
    'Event finished, Axis: {axisType}, Value: {axisValue}, Time: {time}, Avg:{avgX} {avgY} {avgZ}, ' +
    'Max: {maxX} {maxY} {maxZ}, Sensors count: {sensorsLength}';
  static readonly SHORT_EVENT_TEMPLATE = 'Axis: {axisType}, Value: {axisValue}';

  private m_isFinished = false;
  private m_accMaxVal: Point3D | null = null;
  private m_accAvgVal: Point3D | null = null;
  private readonly m_sensors: SensorSet[];

  constructor(private readonly m_options: AccEventOptions) {
    this.m_sensors = m_options.sensors ?? [];
  }

  getTimestamp(): Date {
    return this.m_options.timestamp;
  }

  getAxisType(): AxisDirection {
    return this.m_options.axisType;
  }

  getAxisValue(): number {
    return this.m_options.axisValue;
  }

  getIsFinished(): boolean {
    return this.m_isFinished;
  }

  __setIsFinished(isFinished: boolean): void {
    this.m_isFinished = isFinished;
  }

  /** The collector adds to them as long as the event lasts. */
  getSensors(): SensorSet[] {
    return this.m_sensors;
  }

  /** Around the greatest values, in m/s² and with gravity. */
  getAccAvgVal(): Point3D | null {
    return this.m_accAvgVal;
  }

  /** By axis the value that is farthest from 0. */
  getAccMaxVal(): Point3D | null {
    return this.m_accMaxVal;
  }

  finish(): void {
    const [x, y, z] = [this.findPeak('x'), this.findPeak('y'), this.findPeak('z')];
    if (x && y && z) {
      this.m_accMaxVal = { x: x.value, y: y.value, z: z.value };
      this.m_accAvgVal = {
        x: this.average('x', x),
        y: this.average('y', y),
        z: this.average('z', z),
      };
    }
    this.__setIsFinished(true);
  }

  toString(): string {
    const { axisType, axisValue, timestamp } = this.m_options;
    const [avg, max] = [this.m_accAvgVal, this.m_accMaxVal];
    return format(this.m_isFinished ? AccEvent.FINISHED_EVENT_TEMPLATE : AccEvent.STARTED_EVENT_TEMPLATE, {
      axisType,
      axisValue,
      time: Strings.get('TIME_FORMAT', timestamp),
      avgX: avg?.x,
      avgY: avg?.y,
      avgZ: avg?.z,
      maxX: max?.x,
      maxY: max?.y,
      maxZ: max?.z,
      sensorsLength: this.m_sensors.length,
    });
  }

  toShortString(): string {
    const { axisType, axisValue } = this.m_options;
    return format(AccEvent.SHORT_EVENT_TEMPLATE, { axisType, axisValue: HVMath.round(axisValue, 2) });
  }

  private findPeak(axis: Axis): Peak | undefined {
    let peak: Peak | undefined;
    for (const [index, { acc }] of this.m_sensors.entries())
      if (acc && (!peak || Math.abs(acc[axis]) > Math.abs(peak.value))) peak = { value: acc[axis], index };
    return peak;
  }

  private average(axis: Axis, { index }: Peak): number {
    const interval = this.m_options.eventProps.getIntervalOfAveraging();
    const near = this.m_sensors.slice(Math.max(index - interval, 0), index + interval + 1);
    return near.reduce((sum, { acc }) => sum + (acc?.[axis] ?? 0), 0) / near.length;
  }
}

export type IAccEvent = AccEvent;
