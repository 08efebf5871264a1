import type { Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import type { RequestFailure } from '#core/net/RequestFailure';
import * as ServiceIds from '#core/rates/ServiceIds';
import type { ISensorValue } from '#core/sensors/ISensorValue';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { onceDrawn } from '#core/ui/common/more/onceDrawn';
import { setOptions } from '#core/ui/common/optionSets';
import { tellFailure } from '#core/ui/common/tellFailure';
import { after, cancel, type Timer } from '#platform/clock';
import { findShownValues, renderSensor } from './sensorRows';
import { TrackerListControl } from './TrackerListControl';

/** The sensors of a tracker in one list, which can keep itself fresh. The main menu shows a few of them. */
export class TrackerStatusControl extends TrackerListControl<ISensorValue> {
  static {
    Classes.createClass(TrackerStatusControl, 'core.ui.TrackerStatusControl');
    setOptions(TrackerStatusControl, {
      mainMenu: { css: 'halvern-TrackerShortStatusControl', skin: 'trackerShortStatusControl' },
    });
  }

  static readonly TRACKER_STATUS_RELOAD_TIMEOUT: number = 20_000;

  static {
    Consts.copyTo(TrackerStatusControl);
  }

  protected m_showAlert = false;
  private m_autoReload = false;
  private m_reloadTimer?: Timer;

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer((value, $row) => renderSensor(value, $row, 'TIME_FORMAT_SHORT', 'ui2'));
  }

  override remove(): void {
    this.setAutoReload(false);
    super.remove();
  }

  getAutoReload(): boolean {
    return this.m_autoReload;
  }

  /** Loads the values again some time after each load. */
  setAutoReload(autoReload: boolean): void {
    this.m_autoReload = autoReload;
    this.armReload();
  }

  getShowAlert(): boolean {
    return this.m_showAlert;
  }

  /** Whether the user is told of a load that fails. */
  setShowAlert(showAlert: boolean): void {
    this.m_showAlert = showAlert;
  }

  /** Does nothing for a tracker whose tariff has no monitoring. */
  override load(): Outcome<unknown[], RequestFailure> | undefined {
    const { app } = appDomain;
    const tracker = this.getTracker();
    if (!tracker || !app.getRateManager().getEnabledService(tracker, ServiceIds.TRACKER_MONITORING))
      return undefined;
    // A slow phone takes its time to read them.
    const values = onceDrawn(this, app.getSensorManager().loadSensorValues(tracker.getImei()));
    return this.showLater(values, () => findShownValues(tracker)).always(() => this.armReload());
  }

  protected override tellFailure(failure: RequestFailure): void {
    if (this.m_showAlert) tellFailure(failure, { textId: 'SENSORS_LOAD_FAILED' });
  }

  private armReload(): void {
    cancel(this.m_reloadTimer);
    if (!this.m_autoReload) return;
    this.m_reloadTimer = after(TrackerStatusControl.TRACKER_STATUS_RELOAD_TIMEOUT, () => void this.load());
  }
}

export type ITrackerStatusControl = TrackerStatusControl;
