import { CallbackList } from '#core/base/CallbackList';
import { Collection } from '#core/collections/Collection';
import { Log } from '#core/debug/Log';
import type { GeoFix } from '#core/geo/IGeoLocationPoint';
import type { Axis } from '#core/self_tracking/AxisTypes';
import { createEventLog } from '#core/self_tracking/createEventLog';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import type { SelfTrackerDump } from '#core/self_tracking/SelfTrackerDump';
import { saveEvent } from '#core/self_tracking/saveEvent';
import type { HeadingReading, Point3D } from '#core/self_tracking/sensors/ISensor';
import { Classes } from '#core/system/Classes';
import { AccEvent } from './AccEvent';
import { AccEventProps } from './AccEventProps';

type Triple = [x: number, y: number, z: number];

/** A line of the log, in the form in which the vehicles' own units report. */
export interface AccEventLogLine {
  raw_event: 81;
  time: string;
  gps_found: true;
  from_log: true;
  wrong_datetime: false;
  /** In thousandths of m/s². */
  dbi_threshold_info: {
    average_accel: Triple | null;
    max_accel: Triple | null;
    min_accel: Triple | null;
    cause: readonly Axis[];
  };
  uid: string;
  created_at: string;
  received: string;
  latitude?: GeoFix['lat'];
  longitude?: GeoFix['lng'];
  speed?: number | null;
  course: HeadingReading | null;
}

/** So many windows are kept, the newest ones. */
const KEPT_WINDOWS = 1000;

const STATE_NONE = 0;
const STATE_CAPTURING = 1;
const STATE_COOLDOWN = 2;

/** Judges what the phone measures on a trip window by window, and writes each event into a log. */
export class AccEventCollector {
  static {
    Classes.createClass(AccEventCollector, 'core.self_tracking.v2.AccEventCollector');
  }

  static readonly TAG = 'AccEventCollector';

  protected m_selfTracker!: ISelfTracker;

  private readonly m_log = Log.createTaggedLogger(AccEventCollector.TAG);
  private readonly m_logStorage = createEventLog('drivingStyle/');
  private readonly m_eventProps = new AccEventProps();
  private readonly m_handledEvents = new Collection<AccEvent>();
  private readonly m_performedEvents = new Collection<AccEvent>();
  private readonly m_cbHandled = new CallbackList<[event: AccEvent]>();
  private readonly m_cbPerformed = new CallbackList<[event: AccEvent]>();

  private m_state = STATE_NONE;
  /** Milliseconds in the present state. */
  private m_time = 0;
  private m_window = new AccEvent();
  private m_lastStDump?: SelfTrackerDump;

  setParams(params: { selfTracker: ISelfTracker }): void {
    Classes.addMembers(this, params);
  }

  getEventProps(): AccEventProps {
    return this.m_eventProps;
  }

  getLogStorage() {
    return this.m_logStorage;
  }

  /** Every window that was judged. */
  getHandledEvents(): Collection<AccEvent> {
    return this.m_handledEvents;
  }

  /** Those among them that are events. */
  getPerformedEvents(): Collection<AccEvent> {
    return this.m_performedEvents;
  }

  addHandledEventCB(callback: (event: AccEvent) => void): void {
    this.m_cbHandled.addOnce(callback);
  }

  removeHandledEventCB(callback: (event: AccEvent) => void): void {
    this.m_cbHandled.remove(callback);
  }

  addPerformedEventCB(callback: (event: AccEvent) => void): void {
    this.m_cbPerformed.addOnce(callback);
  }

  removePerformedEventCB(callback: (event: AccEvent) => void): void {
    this.m_cbPerformed.remove(callback);
  }

  /** Drops the window that is open. */
  reset(): void {
    this.m_lastStDump = undefined;
    this.setState(STATE_NONE);
  }

  /** Forgets what was judged, for the next user. */
  clear(): void {
    this.m_handledEvents.removeAllItems();
    this.m_performedEvents.removeAllItems();
  }

  process(stDump: SelfTrackerDump): void {
    // The phone's clock may be set back.
    this.m_time += Math.max(0, stDump.timeStamp - (this.m_lastStDump ?? stDump).timeStamp);
    this.m_lastStDump = stDump;
    if (this.m_state === STATE_CAPTURING && this.m_time > this.m_eventProps.getAveragingWindowMS()) {
      const isCooling = this.judge(this.m_window) && this.m_eventProps.getCooldownMS() > 0;
      this.setState(isCooling ? STATE_COOLDOWN : STATE_NONE);
    } else if (this.m_state === STATE_COOLDOWN && this.m_time > this.m_eventProps.getCooldownMS())
      this.setState(STATE_NONE);
    // What ends a window opens the next one.
    if (this.m_state === STATE_NONE) {
      this.m_window = new AccEvent();
      this.setState(STATE_CAPTURING);
    }
    if (this.m_state === STATE_CAPTURING) this.m_window.getSTDumps().push(stDump);
  }

  private setState(state: number): void {
    this.m_state = state;
    this.m_time = 0;
  }

  private judge(window: AccEvent): boolean {
    const isEvent = window.finish(this.m_eventProps);
    keep(this.m_handledEvents, window);
    if (isEvent) keep(this.m_performedEvents, window);
    this.m_cbHandled.fire(window);
    if (!isEvent) return false;
    saveEvent(this.m_logStorage, () => this.describe(window), this.m_log);
    this.m_cbPerformed.fire(window);
    return true;
  }

  private describe(event: AccEvent): AccEventLogLine {
    const time = new Date(event.getTimestamp()).toISOString();
    const { pos, compass } = event.getSTDumps().at(-1)!;
    return {
      raw_event: 81,
      time,
      gps_found: true,
      from_log: true,
      wrong_datetime: false,
      uid: this.m_selfTracker.getImei(),
      dbi_threshold_info: {
        average_accel: toTriple(event.getAvgValues()),
        max_accel: toTriple(event.getMaxValues()),
        min_accel: toTriple(event.getMinValues()),
        cause: event.getAxisTypes(),
      },
      created_at: time,
      received: time,
      ...(pos && { latitude: pos.lat, longitude: pos.lng, speed: pos.speed ?? null }),
      course: compass.heading,
    };
  }
}

function keep(events: Collection<AccEvent>, event: AccEvent): void {
  if (events.getLength() >= KEPT_WINDOWS) events.removeItemAt(0);
  events.push(event);
}

const toTriple = (point: Point3D | null): Triple | null =>
  point && [point.x * 1000, point.y * 1000, point.z * 1000];

export type IAccEventCollector = AccEventCollector;
