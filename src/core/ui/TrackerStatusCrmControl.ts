import { isCancelled } from '#core/net/cancelled';
import { Strings } from '#core/resources/Strings';
import type { SensorCrm } from '#core/routes/crm/SensorCrm';
import { SensorManager } from '#core/sensors/SensorManager';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';
import type { Notice } from '#core/ui/common/Notice';
import type { SensorEditWithPhoto } from '#core/ui/records/SensorEditWithPhoto';

/** What the sensors of the selected vehicle say now. A tap on the odometer leads to its correction. */
export class TrackerStatusCrmControl extends BaseUIControl {
  static {
    Classes.createClass(TrackerStatusCrmControl, 'core.ui.TrackerStatusCrmControl');
  }

  private m_tracker: ITracker | null = null;
  private m_filter?: (sensor: SensorCrm) => boolean;
  /** Sensors may come later than the first answer. */
  private readonly m_onSensorsChanged = () => this.ui('notice')!.setVisible(false);

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer(renderSensor);
    list.addItemsWatch(['loadFromData']);
    list.addCBSelectedItem((sensor) => sensor && this.openCorrection(sensor));
    this.ui('retryButton')!.on('vclick', () => this.load());
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.getList().setDataProvider(undefined);
  }

  /** Holds from the next load on. */
  setFilter(filter?: (sensor: SensorCrm) => boolean): void {
    this.m_filter = filter;
  }

  /** Follows the sensors until `close`. */
  load(): void {
    const manager = appDomain.app.getTrackerPositionManager();
    const request = manager.startGettingPosition();
    const sensors = manager.getTpmCrmManager().getSensors();
    this.getList().setDataProvider(sensors, { filters: this.m_filter ? [this.m_filter] : [] });
    sensors.onCBChange(this.m_onSensorsChanged);
    const notice = this.ui<Notice>('notice')!;
    notice.setVisible(false);
    this.showSpinner();
    request
      .always(() => this.hideSpinner())
      .done(() => !sensors.getLength() && notice.tell(false))
      .fail((...failure) => !isCancelled(failure) && !sensors.getLength() && notice.tell(true));
  }

  close(): void {
    const manager = appDomain.app.getTrackerPositionManager();
    manager.stopGettingPosition();
    manager.getTpmCrmManager().getSensors().offCBChange(this.m_onSensorsChanged);
  }

  private openCorrection(sensor: SensorCrm): void {
    this.leadTo<SensorEditWithPhoto>('sensorEditWithPhotoPage', (page) => page.setSensorData(sensor));
  }

  private getList(): List<SensorCrm> {
    return this.ui<List<SensorCrm>>('list')!;
  }
}

function renderSensor(sensor: SensorCrm, $row: JQuery): void {
  const name = sensor.getSensorName();
  const isOdometer = name === SensorManager.ODOMETER_NAME;
  $row.find('#name').text(Strings.getWord(name) || name);
  $row.find('#value').text(sensor.getSensorValue());
  $row.find('#arrow').prop('hidden', !isOdometer);
  $row.iui<ListRow>()!.setNotSelectable(!isOdometer);
}

export type ITrackerStatusCrmControl = TrackerStatusCrmControl;
