import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { judgeWithChildren } from '#core/ui/common/more/judgeWithChildren';

/** Edits what a sensor of the selected tracker is set to. */
export abstract class BaseSensorEditorControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(BaseSensorEditorControl, 'core.ui.sensors.BaseSensorEditorControl');
  }

  protected m_sensorValue?: ISensorValue;
  /** Nothing else of the reading can be edited. */
  protected m_isValueOnly = false;
  protected override m_disableChildren = true;

  override onCreated(): void {
    super.onCreated();
    judgeWithChildren(this);
    this.setSensorValue(this.m_sensorValue);
  }

  getSensorValue(): ISensorValue | undefined {
    return this.m_sensorValue;
  }

  setSensorValue(sensorValue: ISensorValue | undefined): void {
    this.m_sensorValue = sensorValue;
    if (sensorValue) this.doFill(sensorValue);
    this.validate();
  }

  /** Sends what was edited. Afterwards all sensors are asked for anew. */
  save(): Outcome<unknown[], RequestFailure> {
    const manager = appDomain.app.getSensorManager();
    return this.doSave().done(() => manager.clearAll());
  }

  protected abstract doFill(sensorValue: ISensorValue): void;

  /** The reading with what was edited. It is a copy, since the server may refuse the change. */
  protected doGetRawData(): SensorValueEntry {
    return structuredClone(this.m_sensorValue!.rawData!);
  }

  protected doSave(): Outcome<unknown[], RequestFailure> {
    const { app } = appDomain;
    const manager = app.getSensorManager();
    const imei = app.getTracker()!.getImei();
    const entry = this.doGetRawData();
    return this.m_isValueOnly ? manager.updateSensorValue(entry, imei) : manager.updateSensor(entry, imei);
  }
}

export type ISensorEditorControl = BaseSensorEditorControl;
