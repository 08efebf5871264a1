import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import { BaseSensorEditorControl } from './BaseSensorEditorControl';
import { toKm } from './distances';
import { NumberField } from './NumberField';
import { getMultiplier } from './sensorEvents';

/** Corrects the odometer. The unit goes on counting as it did; what changes is where it is said to have begun. */
export class OdometerEditorControl extends BaseSensorEditorControl {
  static {
    Classes.createClass(OdometerEditorControl, 'core.ui.sensors.OdometerEditorControl');
  }

  private m_field!: NumberField;

  override onCreated(): void {
    this.m_field = new NumberField(this, 'odometerValueInput');
    super.onCreated();
  }

  override doValidate(): boolean {
    return this.m_field.getIsValid();
  }

  protected override doFill({ legend }: ISensorValue): void {
    const value = legend?.eval()?.getValue();
    if (value === undefined) return;
    const [reading, unit] = String(value).split(' ');
    this.m_field.show(Number.parseFloat(reading));
    if (unit) this.ui<Label>('odometerValueLabel')!.setText(unit);
  }

  protected override doGetRawData(): SensorValueEntry {
    const entry = super.doGetRawData();
    const { data } = entry;
    const counted = Number(entry.raw_value) / getMultiplier(data);
    data!.summand = this.m_field.read(data!.summand, (reading) => Math.round(toKm(reading) - counted));
    return entry;
  }
}
