import { Types } from '#core/parsers/legend/Types';
import type { ISensorValue } from '#core/sensors/ISensorValue';
import { SensorManager } from '#core/sensors/SensorManager';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ControlOptions } from '#core/ui/common/BaseUIControl';
import type { BaseSensorEditorControl } from './BaseSensorEditorControl';
import { BooleanSensorEditorControl } from './BooleanSensorEditorControl';
import { NextServiceSensorEditorControl } from './NextServiceSensorEditorControl';
import { NextServiceTimeSensorEditorControl } from './NextServiceTimeSensorEditorControl';
import { OdometerEditorControl } from './OdometerEditorControl';
import { SensorCommonEditorControl } from './SensorCommonEditorControl';
import { ServiceSensorEditorControl } from './ServiceSensorEditorControl';
import { ServiceTimeSensorEditorControl } from './ServiceTimeSensorEditorControl';

const EDITORS = new Map<string | undefined, new () => BaseSensorEditorControl>([
  [SensorManager.ODOMETER_NAME, OdometerEditorControl],
  [SensorManager.SERVICE_MAINTENANCE_NAME, ServiceSensorEditorControl],
  [SensorManager.SERVICE_MAINTENANCE_TIME_NAME, ServiceTimeSensorEditorControl],
  [SensorManager.NEXT_MAINTENANCE_NAME, NextServiceSensorEditorControl],
  [SensorManager.NEXT_MAINTENANCE_TIME_NAME, NextServiceTimeSensorEditorControl],
]);

interface EditorOptions extends ControlOptions {
  sensorValue: ISensorValue;
}

/** Makes the editor that a sensor needs. */
export class SensorEditorFactory {
  static {
    Classes.createClass(SensorEditorFactory, 'core.ui.sensors.SensorEditorFactory');
  }

  static createInstance(options: EditorOptions): BaseSensorEditorControl {
    const { desc } = options.sensorValue;
    const isSwitch = desc?.getType() === Types.BOOL;
    const editor = isSwitch ? BooleanSensorEditorControl : EDITORS.get(desc?.getName());
    return create(editor ?? SensorCommonEditorControl, options);
  }
}
