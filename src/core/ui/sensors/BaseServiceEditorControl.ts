import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import { setOptions } from '#core/ui/common/optionSets';
import { BaseSensorEditorControl } from './BaseSensorEditorControl';
import { NumberField } from './NumberField';

/** Holds the two numbers that say when a vehicle needs its next service, and when its owner hears of it. */
export abstract class BaseServiceEditorControl extends BaseSensorEditorControl {
  static {
    Classes.createClass(BaseServiceEditorControl, 'core.ui.sensors.BaseServiceEditorControl');
    setOptions(BaseServiceEditorControl, { default: { css: 'halvern-ServiceSensorEditorControl' } });
  }

  protected m_criterion!: NumberField;
  protected m_interval!: NumberField;

  override onCreated(): void {
    this.m_criterion = new NumberField(this, 'sensorCriterionInput');
    this.m_interval = new NumberField(this, 'resetIntervalInput');
    super.onCreated();
  }

  override doValidate(): boolean {
    return this.m_criterion.getIsValid() && this.m_interval.getIsValid();
  }

  protected showUnit(unit: string): void {
    for (const id of ['sensorCriterionMeasurement', 'resetIntervalMeasurement']) {
      this.ui<Label>(id)!.setText(unit);
    }
  }
}
