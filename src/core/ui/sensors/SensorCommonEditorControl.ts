import { Strings } from '#core/resources/Strings';
import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import { BaseSensorEditorControl } from './BaseSensorEditorControl';
import { NumberField } from './NumberField';
import { getMultiplier } from './sensorEvents';

/** The only sensor of this kind whose raw value is no number that is shown. */
const TIME_ODOMETER = 'TimeOdometer';

/** Sets the value of a sensor to a number. */
export class SensorCommonEditorControl extends BaseSensorEditorControl {
  static {
    Classes.createClass(SensorCommonEditorControl, 'core.ui.sensors.SensorCommonEditorControl');
  }

  protected override m_isValueOnly = true;
  private m_field!: NumberField;

  override onCreated(): void {
    this.m_field = new NumberField(this, 'sensorValueInput');
    super.onCreated();
  }

  override doValidate(): boolean {
    return this.m_field.getIsValid();
  }

  protected override doFill({ legend }: ISensorValue): void {
    const id = legend!.getId();
    this.ui<Label>('editSensorNameLabel')!.setText(`${Strings.getWord(id) || id}:`);
    const value = legend!.eval()?.getValue();
    if (value !== undefined) this.m_field.show(Number.parseFloat(String(value)));
  }

  protected override doGetRawData(): SensorValueEntry {
    const entry = super.doGetRawData();
    const factor = entry.data?.name === TIME_ODOMETER ? getMultiplier(entry.data) : 1;
    entry.raw_value = this.m_field.read(entry.raw_value, (value) => value * factor);
    return entry;
  }
}
