import { Strings } from '#core/resources/Strings';
import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import { BaseServiceEditorControl } from './BaseServiceEditorControl';
import { findEvent, getMultiplier } from './sensorEvents';

const DUE = 'update_on_odometer_exceed';
const NOTICE = 'on_diff_odometer_less';

/** Sets how many hours of the engine lie between two services, and how long before one its owner hears of it. */
export class NextServiceTimeSensorEditorControl extends BaseServiceEditorControl {
  static {
    Classes.createClass(
      NextServiceTimeSensorEditorControl,
      'core.ui.sensors.NextServiceTimeSensorEditorControl',
    );
  }

  /** There have to be events to write into. */
  override doValidate(): boolean {
    const data = this.m_sensorValue?.rawData?.data;
    return super.doValidate() && Boolean(findEvent(data, DUE) && findEvent(data, NOTICE));
  }

  protected override doFill({ rawData }: ISensorValue): void {
    const multiplier = getMultiplier(rawData?.data);
    this.showUnit(Strings.get('HEADER_HOURS_AFTER'));
    this.m_criterion.showFromZero(Number(findEvent(rawData?.data, DUE)?.reset_interval) / multiplier);
    this.m_interval.showFromZero(Number(findEvent(rawData?.data, NOTICE)?.criterion) / multiplier);
  }

  protected override doGetRawData(): SensorValueEntry {
    const entry = super.doGetRawData();
    const due = findEvent(entry.data, DUE)!;
    const notice = findEvent(entry.data, NOTICE)!;
    const toStored = (hours: number) => hours * getMultiplier(entry.data);
    due.reset_interval = this.m_criterion.read(due.reset_interval, toStored);
    notice.criterion = this.m_interval.read(notice.criterion, toStored);
    return entry;
  }
}
