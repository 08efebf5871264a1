import { ApplicationEvent } from '#core/application/IApplication';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import type { SelfTrackerDump } from '#core/self_tracking/SelfTrackerDump';
import { AccEventCollector } from '#core/self_tracking/v2/AccEventCollector';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Screen } from '#core/utils/Screen';
import { FilterData, type FilterDataState, FilterDataStates } from './FilterData';
import type { IFilter } from './IFilter';
import { MovementFilter } from './MovementFilter';
import { PhonePickedUpFilter } from './PhonePickedUpFilter';
import { UsingPhoneFilter } from './UsingPhoneFilter';

export const DrivingStyleStates = {
  STOPPED: 'STOPPED',
  STOPPING: 'STOPPING',
  STARTING: 'STARTING',
  STARTED: 'STARTED',
} as const;

/**
 * How the phone's user drives. On a trip each acceleration along the car's axes brings a dump of all that the phone
 * measures; what passes the filters goes to the collector, which judges it.
 */
export class DrivingStyle {
  static {
    Classes.createClass(DrivingStyle, 'core.self_tracking.driving.DrivingStyle');
  }

  private readonly m_selfTracker: ISelfTracker;
  private readonly m_accEventCollector = new AccEventCollector();
  private readonly m_movementFilter = new MovementFilter();
  private readonly m_phonePickedUpFilter = new PhonePickedUpFilter();
  private readonly m_usingPhoneFilter = new UsingPhoneFilter();
  private readonly m_filters: IFilter[];
  private m_state: keyof typeof DrivingStyleStates = DrivingStyleStates.STOPPED;
  /** Those of which a filter can't tell yet. */
  private readonly m_heldDumps: SelfTrackerDump[] = [];

  constructor({ selfTracker }: { selfTracker: ISelfTracker }) {
    this.m_selfTracker = selfTracker;
    this.m_accEventCollector.setParams({ selfTracker });
    this.m_filters = [this.m_movementFilter, this.m_phonePickedUpFilter, this.m_usingPhoneFilter];
    for (const [id, filter] of this.m_filters.entries()) filter.setId(id);
    appDomain.app.on(ApplicationEvent.APP_EXIT, () => {
      this.stopTrip();
      this.reset();
      this.m_accEventCollector.clear();
    });
  }

  getIsStarted(): boolean {
    return this.m_state === DrivingStyleStates.STARTED;
  }

  getSelfTracker(): ISelfTracker {
    return this.m_selfTracker;
  }

  getAccEventCollector(): AccEventCollector {
    return this.m_accEventCollector;
  }

  getMovementFilter(): MovementFilter {
    return this.m_movementFilter;
  }

  getPhonePickedUpFilter(): PhonePickedUpFilter {
    return this.m_phonePickedUpFilter;
  }

  getUsingPhoneFilter(): UsingPhoneFilter {
    return this.m_usingPhoneFilter;
  }

  /** Begins a trip: until it is stopped or the user signs out, the phone stays awake and measures. */
  startTrip(): void {
    if (this.getIsStarted()) return;
    this.reset();
    this.m_accEventCollector.reset();
    this.m_selfTracker.startWatchPos();
    this.m_selfTracker.startSensors(this.m_selfTracker.getSensors());
    Screen.disableSleeping(true, this);
    this.start();
  }

  stopTrip(): void {
    if (!this.getIsStarted()) return;
    this.stop();
    this.m_selfTracker.stopWatchPos();
    this.m_selfTracker.stopSensors(this.m_selfTracker.getSensors());
    Screen.disableSleeping(false, this);
  }

  /** Judges what comes from the sensors, as long as somebody keeps them on. */
  start(): void {
    if (this.getIsStarted()) return;
    this.m_state = DrivingStyleStates.STARTED;
    WatchHelper.addWatch('get3DPoint', this.m_selfTracker.getAOAccelerometerSensor(), this.onAcceleration);
  }

  stop(): void {
    this.m_state = DrivingStyleStates.STOPPED;
    WatchHelper.removeWatch('get3DPoint', this.m_selfTracker.getAOAccelerometerSensor(), this.onAcceleration);
  }

  reset(): void {
    for (const filter of this.m_filters) filter.reset();
  }

  private readonly onAcceleration = (): void => {
    const dump = this.m_selfTracker.getDump();
    const verdict = this.filter(dump);
    if (verdict !== FilterDataStates.DECLAINED) this.m_heldDumps.push(dump);
    if (verdict === FilterDataStates.IN_PROCESS) return;
    for (const held of this.m_heldDumps.splice(0))
      if (verdict === FilterDataStates.ACCEPTED) this.m_accEventCollector.process(held);
  };

  private filter(dump: SelfTrackerDump): FilterDataState {
    let verdict: FilterDataState = FilterDataStates.ACCEPTED;
    for (const filter of this.m_filters) {
      const data = new FilterData({ data: dump, time: dump.timeStamp });
      filter.process(data);
      if (data.getState() === FilterDataStates.DECLAINED) return FilterDataStates.DECLAINED;
      if (data.getState() === FilterDataStates.IN_PROCESS) verdict = FilterDataStates.IN_PROCESS;
    }
    return verdict;
  }
}

export type IDrivingStyle = DrivingStyle;
