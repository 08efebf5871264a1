import type { RequestFailure } from '#core/net/RequestFailure';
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
import { Wait } from '#core/ui/common/Wait';
import type { SensorEditWithPhoto } from '#core/ui/records/SensorEditWithPhoto';
import { shortenFractions } from '#core/utils/shortenFractions';

/** What the sensors of the selected vehicle say now. A tap on the odometer leads to its correction. */
export class TrackerStatusCrmControl extends BaseUIControl {
  static {
    Classes.createClass(TrackerStatusCrmControl, 'core.ui.TrackerStatusCrmControl');
  }

  private m_tracker: ITracker | null = null;
  private m_filter?: (sensor: SensorCrm) => boolean;
  private readonly m_wait = new Wait(this);
  private readonly m_onSensorsChanged = () => this.invalidateNotice();

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer(renderSensor);
    list.addItemsWatch(['loadFromData']);
    list.onChosen((sensor) => this.openCorrection(sensor));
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
    const sensors = getSensors();
    this.getList().setDataProvider(sensors, { filters: this.m_filter ? [this.m_filter] : [] });
    sensors.onCBChange(this.m_onSensorsChanged);
    this.ui('notice')!.setVisible(false);
    this.m_wait
      .follow(request)
      .done(() => this.invalidateNotice())
      .fail((...failure) => this.invalidateNotice(failure));
  }

  close(): void {
    this.m_wait.end();
    appDomain.app.getTrackerPositionManager().stopGettingPosition();
    getSensors().offCBChange(this.m_onSensorsChanged);
  }

  /** Each later answer may bring sensors, or take them away. */
  private invalidateNotice(failure?: RequestFailure): void {
    const notice = this.ui<Notice>('notice')!;
    if (getSensors().getLength() || this.m_wait.getIsOn()) notice.setVisible(false);
    else notice.tell(failure);
  }

  private openCorrection(sensor: SensorCrm): void {
    this.leadTo<SensorEditWithPhoto>('sensorEditWithPhotoPage', (page) => page.setSensorData(sensor));
  }

  private getList(): List<SensorCrm> {
    return this.ui<List<SensorCrm>>('list')!;
  }
}

const getSensors = () => appDomain.app.getTrackerPositionManager().getTpmCrmManager().getSensors();

function renderSensor(sensor: SensorCrm, $row: JQuery): void {
  const name = sensor.getSensorName();
  const isOdometer = name === SensorManager.ODOMETER_NAME;
  $row.find('#name').text(Strings.getWord(name) || name);
  $row.find('#value').text(shortenFractions(sensor.getSensorValue()));
  $row.find('#arrow').prop('hidden', !isOdometer);
  $row.iui<ListRow>()!.setNotSelectable(!isOdometer);
}

export type ITrackerStatusCrmControl = TrackerStatusCrmControl;
