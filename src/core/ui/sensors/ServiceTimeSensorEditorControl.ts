import { Strings } from '#core/resources/Strings';
import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import { BaseServiceEditorControl } from './BaseServiceEditorControl';
import { findEvent, getMultiplier } from './sensorEvents';

const REMINDER = 'on_time_odometer_greater_than';

/** Sets after how many hours of the engine the owner is reminded of the next service. */
export class ServiceTimeSensorEditorControl extends BaseServiceEditorControl {
  static {
    Classes.createClass(ServiceTimeSensorEditorControl, 'core.ui.sensors.ServiceTimeSensorEditorControl');
  }

  /** There has to be a reminder to write into. */
  override doValidate(): boolean {
    return super.doValidate() && Boolean(findEvent(this.m_sensorValue?.rawData?.data, REMINDER));
  }

  protected override doFill({ rawData }: ISensorValue): void {
    const reminder = findEvent(rawData?.data, REMINDER);
    const multiplier = getMultiplier(rawData?.data);
    this.showUnit(Strings.get('HEADER_HOURS_AFTER'));
    this.m_criterion.showFromZero(Number(reminder?.criterion) / multiplier);
    this.m_interval.showFromZero(Number(reminder?.reset_interval) / multiplier);
  }

  protected override doGetRawData(): SensorValueEntry {
    const entry = super.doGetRawData();
    const reminder = findEvent(entry.data, REMINDER)!;
    const toStored = (hours: number) => hours * getMultiplier(entry.data);
    reminder.criterion = this.m_criterion.read(reminder.criterion, toStored);
    reminder.reset_interval = this.m_interval.read(reminder.reset_interval, toStored);
    return entry;
  }
}
