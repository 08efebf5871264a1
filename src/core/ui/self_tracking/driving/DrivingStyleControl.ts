import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import type { IDrivingStyle } from '#core/self_tracking/driving/DrivingStyle';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { showOneOf } from '#core/ui/common/more/showOneOf';
import type { LogStorageControl } from '#core/ui/devices/pod/LogStorageControl';
import { Task } from '#core/utils/Task';
import { elapsed } from '#platform/clock';
import type { AccEventChartControl } from './AccEventChartControl';

/** Starts and stops a trip, and shows how it goes. */
export class DrivingStyleControl extends BaseUIControl {
  static {
    Classes.createClass(DrivingStyleControl, 'core.ui.self_tracking.driving.DrivingStyleControl');
  }

  /** Between two looks at the clock, in milliseconds. */
  static readonly UPDATE_TIMEOUT = 1000;

  private m_drivingStyle?: IDrivingStyle;
  private m_isBound = false;
  private m_tripStart = 0;
  private readonly m_refreshTask = new Task({
    func: () => {
      // A trip goes on while its user looks elsewhere.
      if (this.isSeen() || !this.m_drivingStyle!.getIsStarted()) this.refreshInfo();
    },
    timeout: DrivingStyleControl.UPDATE_TIMEOUT,
  });

  override onCreated(): void {
    super.onCreated();
    this.ui('startTripButton')!.on('vclick', () => this.startTrip());
    this.ui('stopTripButton')!.on('vclick', () => this.stopTrip());
    const openPage = (id: string) => this.findPageContainer()?.setActivePageId(id);
    this.ui('selfTrackerSettingsButton')!.on('vclick', () => openPage('selfSensorSettingsPage'));
    this.ui('accSettingsButton')!.on('vclick', () => openPage('accEventSettingsPage'));
    const log = this.ui('accEventsLogStorageControl')!;
    const logButton = this.ui('eventsLogButton')!;
    logButton.on('vclick', () => {
      log.setVisible(!log.getVisible());
      logButton.get$Dom().attr('aria-expanded', `${log.getVisible()}`);
      // It stands below what a phone shows.
      if (log.getVisible()) log.get$Dom()[0].scrollIntoView({ block: 'nearest' });
    });
  }

  /** The panel is shown. A trip that is under way is shown already. */
  start(): void {
    const drivingStyle = appDomain.app.getDrivingStyle();
    this.m_drivingStyle = drivingStyle;
    this.ui<AccEventChartControl>('chartControl')!.start();
    if (drivingStyle.getIsStarted()) {
      this.refreshInfo();
      return;
    }
    if (!this.m_isBound) this.watchStates(WatchHelper.addWatch);
    this.m_isBound = true;
    const collector = drivingStyle.getAccEventCollector();
    this.ui<AccEventChartControl>('chartControl')!.setAccEventCollector(collector);
    this.ui<LogStorageControl>('accEventsLogStorageControl')!.setLogStorage(collector.getLogStorage());
    this.refreshLog();
    this.refreshInfo();
    this.refreshButtons();
  }

  /** The panel is left. It goes on with a trip that is under way. */
  stop(): void {
    if (!this.m_isBound || this.m_drivingStyle?.getIsStarted()) return;
    this.watchStates(WatchHelper.removeWatch);
    this.m_isBound = false;
  }

  private startTrip(): void {
    this.m_tripStart = elapsed();
    this.m_drivingStyle!.startTrip();
    this.m_refreshTask.start(true);
    this.refreshButtons();
  }

  private stopTrip(): void {
    this.m_drivingStyle!.stopTrip();
    this.m_refreshTask.stop();
    this.refreshButtons();
  }

  private watchStates(change: typeof WatchHelper.addWatch): void {
    const drivingStyle = this.m_drivingStyle!;
    change('getState', drivingStyle.getMovementFilter(), this.showMovementState);
    change('getState', drivingStyle.getPhonePickedUpFilter(), this.showPhonePickedUpState);
    change('getState', drivingStyle.getUsingPhoneFilter(), this.showUsingPhoneState);
    change('getLastSaveError', drivingStyle.getAccEventCollector().getLogStorage(), this.refreshLog);
  }

  private readonly refreshLog = (): void => {
    const log = this.m_drivingStyle!.getAccEventCollector().getLogStorage();
    this.ui('fullPhoneNotice')!.setVisible(Boolean(log.getLastSaveError()));
  };

  private readonly showMovementState = (): void =>
    this.showState('movement', `MOVEMENT_FILTER_${this.m_drivingStyle!.getMovementFilter().getState()}`);

  private readonly showPhonePickedUpState = (): void =>
    this.showState(
      'phonePickedUp',
      `PHONE_PICKED_UP_FILTER_${this.m_drivingStyle!.getPhonePickedUpFilter().getState()}`,
    );

  private readonly showUsingPhoneState = (): void =>
    this.showState(
      'usingPhone',
      `USING_PHONE_FILTER_${this.m_drivingStyle!.getUsingPhoneFilter().getState()}`,
    );

  private showState(filter: string, textId: string): void {
    this.jq(`${filter}FilterStateLabel`).text(Strings.get(textId));
  }

  private refreshInfo(): void {
    const drivingStyle = this.m_drivingStyle!;
    const pickedUp = drivingStyle.getPhonePickedUpFilter().getTotalPhonePickedUpTime();
    const using = drivingStyle.getUsingPhoneFilter().getTotalUsingPhoneTime();
    const show = (id: string, time: number) => this.jq(id).text(formatDuration(time));
    show('movementFilterTimeLabel', drivingStyle.getMovementFilter().getTotalMovementTime());
    show('phonePickedUpFilterTimeLabel', pickedUp);
    show('usingPhoneFilterTimeLabel', using);
    const isStarted = drivingStyle.getIsStarted();
    const tripTime = elapsed() - this.m_tripStart;
    this.jq('tripFigures').prop('hidden', !isStarted);
    show('tripTimeLabel', tripTime);
    show('penaltyTripTimeLabel', tripTime - pickedUp - using);
    // A trip may also end with its user, whatever page he sees.
    if (!isStarted) this.m_refreshTask.stop();
  }

  private refreshButtons(): void {
    const isStarted = this.m_drivingStyle!.getIsStarted();
    for (const id of ['selfTrackerSettingsButton', 'accSettingsButton']) this.ui(id)!.setVisible(!isStarted);
    showOneOf(isStarted, this.ui('stopTripButton')!, this.ui('startTripButton')!);
  }
}

/** Hours, minutes and seconds; hours go on beyond a day. */
function formatDuration(milliseconds: number): string {
  if (!milliseconds) return Strings.get('NO');
  const seconds = Math.floor(milliseconds / 1000);
  const toText = (value: number) => String(Math.floor(value)).padStart(2, '0');
  return fill('FULL_TIME_TEMPLATE', {
    hours: toText(seconds / 3600),
    minutes: toText((seconds / 60) % 60),
    seconds: toText(seconds % 60),
  });
}

export type IDrivingStyleControl = DrivingStyleControl;
