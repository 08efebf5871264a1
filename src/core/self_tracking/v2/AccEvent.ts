import { Strings } from '#core/resources/Strings';
import { AXES, type Axis, alongAxes } from '#core/self_tracking/AxisTypes';
import type { SelfTrackerDump } from '#core/self_tracking/SelfTrackerDump';
import type { Point3D } from '#core/self_tracking/sensors/ISensor';
import { findExceeded } from '#core/self_tracking/thresholds';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import type { IAccEventProps } from './AccEventProps';

/** A window of time: what the phone measured in it, and whether that is an event. */
export class AccEvent {
  static {
    Classes.createClass(AccEvent, 'core.self_tracking.v2.AccEvent');
  }

  static readonly HANDLED_EVENT_TEMPLATE =
    'Event, Axis: {axisTypes}, Avg:{avgX} {avgY} {avgZ}, Max: {maxX} {maxY} {maxZ}, ' +
    'Min: {minX} {minY} {minZ}, Time: {time}';
  static readonly SHORT_EVENT_TEMPLATE = 'Axis: {axisTypes}, Avg:{avgX} {avgY} {avgZ}';

  private readonly m_stDumps: SelfTrackerDump[] = [];
  private m_timestamp = 0;
  private m_axisTypes: Axis[] = [];
  private m_avgValues: Point3D | null = null;
  private m_maxValues: Point3D | null = null;
  private m_minValues: Point3D | null = null;
  private m_isHandled = false;
  private m_isPerformed = false;

  /** When it ended, in milliseconds. */
  getTimestamp(): number {
    return this.m_timestamp;
  }

  /** The axes along which the car was too rough. */
  getAxisTypes(): readonly Axis[] {
    return this.m_axisTypes;
  }

  // All in m/s².
  getAvgValues(): Point3D | null {
    return this.m_avgValues;
  }

  getMaxValues(): Point3D | null {
    return this.m_maxValues;
  }

  getMinValues(): Point3D | null {
    return this.m_minValues;
  }

  /** Whether the window has been judged. */
  getIsHandled(): boolean {
    return this.m_isHandled;
  }

  __setIsHandled(isHandled: boolean): void {
    this.m_isHandled = isHandled;
  }

  /** Whether it is an event. */
  getIsPerformed(): boolean {
    return this.m_isPerformed;
  }

  __setIsPerformed(isPerformed: boolean): void {
    this.m_isPerformed = isPerformed;
  }

  /** The collector adds to them as long as the window is open. */
  getSTDumps(): SelfTrackerDump[] {
    return this.m_stDumps;
  }

  /** Judges the window; answers whether it is an event. */
  finish(eventProps: IAccEventProps): boolean {
    const last = this.m_stDumps.at(-1);
    if (!last) return false;
    const points = this.m_stDumps.flatMap(({ aoAcc }) => aoAcc.point ?? []);
    const sum = (axis: Axis) => points.reduce((total, point) => total + point[axis], 0);
    this.m_avgValues = alongAxes((axis) => (points.length ? sum(axis) / points.length : 0));
    this.m_maxValues = pick(points, (one, other) => Math.abs(one) > Math.abs(other));
    this.m_minValues = pick(points, (one, other) => Math.abs(one) < Math.abs(other));
    this.m_timestamp = last.timeStamp;
    this.m_axisTypes = findExceeded(this.m_avgValues, eventProps).map(({ axis }) => axis);
    this.__setIsHandled(true);
    this.__setIsPerformed(this.m_axisTypes.length > 0);
    return this.m_isPerformed;
  }

  toString(): string {
    return this.m_isHandled ? this.describe(AccEvent.HANDLED_EVENT_TEMPLATE) : '';
  }

  toShortString(): string {
    return this.describe(AccEvent.SHORT_EVENT_TEMPLATE);
  }

  private describe(template: string): string {
    const [avg, max, min] = [this.m_avgValues, this.m_maxValues, this.m_minValues];
    return format(template, {
      axisTypes: this.m_axisTypes.join(','),
      ...{ avgX: avg?.x, avgY: avg?.y, avgZ: avg?.z },
      ...{ maxX: max?.x, maxY: max?.y, maxZ: max?.z },
      ...{ minX: min?.x, minY: min?.y, minZ: min?.z },
      time: Strings.get('TIME_FORMAT', new Date(this.m_timestamp)),
    });
  }
}

/** By axis the first value that no other one beats. */
function pick(points: readonly Point3D[], beats: (one: number, other: number) => boolean): Point3D | null {
  const [first, ...more] = points;
  if (!first) return null;
  const found = { ...first };
  for (const point of more)
    for (const axis of AXES) if (beats(point[axis], found[axis])) found[axis] = point[axis];
  return found;
}

export type IAccEvent = AccEvent;
