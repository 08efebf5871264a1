import { CallbackList } from '#core/base/CallbackList';
import { Log } from '#core/debug/Log';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { alongAxes } from '#core/self_tracking/AxisTypes';
import { createEventLog } from '#core/self_tracking/createEventLog';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import { saveEvent } from '#core/self_tracking/saveEvent';
import type { Point3D } from '#core/self_tracking/sensors/ISensor';
import { findExceeded } from '#core/self_tracking/thresholds';
import { Classes } from '#core/system/Classes';
import { toSeconds } from '#core/utils/toSeconds';
import { after, type Timer } from '#platform/clock';
import { AccEvent, type SensorSet } from './AccEvent';
import { AccEventProps } from './AccEventProps';

/** A line of the log. */
export interface AccEventLogLine {
  /** In seconds. */
  timestamp: number;
  axisType: string;
  axisValue: number;
  avgVal: Point3D | null;
  maxVal: Point3D | null;
  sensors: readonly SensorSet[];
}

/** Watches the phone's acceleration without gravity, and records what happens when it is too great for a while. */
export class AccEventCollector {
  static {
    Classes.createClass(AccEventCollector, 'core.self_tracking.v1.AccEventCollector');
  }

  static readonly TAG = 'AccEventCollector';

  protected m_selfTracker!: ISelfTracker;

  private readonly m_log = Log.createTaggedLogger(AccEventCollector.TAG);
  private readonly m_logStorage = createEventLog('selfTracking/');
  private readonly m_eventProps = new AccEventProps();
  private readonly m_callbacks = new CallbackList<[event: AccEvent]>();
  private m_isStarted = false;
  private m_accEvent?: AccEvent;
  private m_cooldownTimer?: Timer;
  /** The latest readings, the oldest first. */
  private m_window: SensorSet[] = [];

  setParams(params: { selfTracker: ISelfTracker }): void {
    Classes.addMembers(this, params);
  }

  getEventProps(): AccEventProps {
    return this.m_eventProps;
  }

  getLogStorage() {
    return this.m_logStorage;
  }

  /** Calls a function with each event as it begins; its `getIsFinished` tells of its end. */
  addAccEventCB(callback: (event: AccEvent) => void): void {
    this.m_callbacks.addOnce(callback);
  }

  removeAccEventCB(callback: (event: AccEvent) => void): void {
    this.m_callbacks.remove(callback);
  }

  start(): void {
    if (this.m_isStarted) return;
    this.m_isStarted = true;
    this.m_selfTracker.startWatchPos();
    this.m_selfTracker.startSensors(this.getSensors());
    WatchHelper.addWatch(
      'get3DPoint',
      this.m_selfTracker.getLinearAccelerometerSensor(),
      this.onAcceleration,
    );
  }

  /** An event that has begun still ends in its time. */
  finish(): void {
    if (!this.m_isStarted) return;
    this.m_isStarted = false;
    this.m_selfTracker.stopWatchPos();
    this.m_selfTracker.stopSensors(this.getSensors());
    WatchHelper.removeWatch(
      'get3DPoint',
      this.m_selfTracker.getLinearAccelerometerSensor(),
      this.onAcceleration,
    );
    this.m_window = [];
  }

  private getSensors() {
    const tracker = this.m_selfTracker;
    return [tracker.getAccelerometerSensor(), tracker.getOrientationSensor(), tracker.getCompassSensor()];
  }

  private readonly onAcceleration = (): void => {
    const length = Math.max(this.m_eventProps.getIntervalOfAveragingOfAcc(), 0);
    this.m_window.push(this.collectSensors());
    this.m_window.splice(0, this.m_window.length - length);
    if (this.m_accEvent) this.m_accEvent.getSensors().push(this.collectSensors());
    else if (this.m_cooldownTimer === undefined && length && this.m_window.length === length)
      this.checkStartEvent();
  };

  /** What the phone tells at this moment. */
  private collectSensors(): SensorSet {
    const tracker = this.m_selfTracker;
    return {
      acc: tracker.getAccelerometerSensor().get3DPoint() ?? undefined,
      lAcc: tracker.getLinearAccelerometerSensor().get3DPoint() ?? undefined,
      orient: tracker.getOrientationSensor().getOrientation() ?? undefined,
      compass: tracker.getCompassSensor().getHeading() ?? undefined,
      pos: tracker.getPos() ?? undefined,
      imei: tracker.getImei(),
    };
  }

  private checkStartEvent(): void {
    const sensors = [...this.m_window];
    const mean = alongAxes(
      (axis) => sensors.reduce((sum, { lAcc }) => sum + lAcc![axis], 0) / sensors.length,
    );
    const [exceeded] = findExceeded(mean, this.m_eventProps);
    if (!exceeded) return;
    const event = new AccEvent({
      timestamp: new Date(sensors[0].acc!.timestamp),
      axisType: exceeded.direction,
      axisValue: exceeded.value,
      sensors,
      eventProps: this.m_eventProps,
    });
    this.m_accEvent = event;
    this.m_log.info(event.toString());
    event.getSensors().push(this.collectSensors());
    this.m_callbacks.fire(event);
    after(this.m_eventProps.getCaptureTimeMS(), () => this.finishEvent(event));
  }

  private finishEvent(event: AccEvent): void {
    event.finish();
    this.m_log.info(event.toString());
    saveEvent(this.m_logStorage, () => describe(event), this.m_log);
    this.m_accEvent = undefined;
    this.m_cooldownTimer = after(this.m_eventProps.getCooldownMS(), () => {
      this.m_cooldownTimer = undefined;
    });
  }
}

const describe = (event: AccEvent): AccEventLogLine => ({
  timestamp: toSeconds(event.getTimestamp()),
  axisType: event.getAxisType(),
  axisValue: event.getAxisValue(),
  avgVal: event.getAccAvgVal(),
  maxVal: event.getAccMaxVal(),
  sensors: event.getSensors(),
});

export type IAccEventCollector = AccEventCollector;
