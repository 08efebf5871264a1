import { Strings } from '#core/resources/Strings';
import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { isTrue } from '#core/utils/isTrue';
import { BaseSensorEditorControl } from './BaseSensorEditorControl';

/** Switches a sensor on or off. */
export class BooleanSensorEditorControl extends BaseSensorEditorControl {
  static {
    Classes.createClass(BooleanSensorEditorControl, 'core.ui.sensors.BooleanSensorEditorControl');
  }

  protected override m_isValueOnly = true;

  protected override doFill({ legend, rawData }: ISensorValue): void {
    const id = legend!.getId();
    this.ui<Label>('editSensorNameLabel')!.setText(Strings.getWord(id) || id);
    this.getSwitch().setSelected(isTrue(rawData?.raw_value));
  }

  protected override doGetRawData(): SensorValueEntry {
    return { ...super.doGetRawData(), raw_value: this.getSwitch().getSelected() };
  }

  private getSwitch(): Checkbox {
    return this.ui<Checkbox>('checkboxValue')!;
  }
}
