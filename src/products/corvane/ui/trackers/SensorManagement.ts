import type { ISensorValue } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import type { SensorManagementControl } from '#core/ui/sensors/SensorManagementControl';
import { SAVED, SAVING_BEGAN, SAVING_FAILED } from '#core/ui/sensors/saveSensor';
import type { SensorPage } from '#core/ui/trackers/TrackerStatusGroupControl';

/** The screen on which the user changes a sensor, or sends the commands that belong to it. */
export class SensorManagement extends Page<SensorManagementControl> implements SensorPage {
  static {
    Classes.createClass(SensorManagement, 'products.corvane.ui.SensorManagement');
  }

  override onCreated(): void {
    super.onCreated();
    this.getControl()
      .on(SAVING_BEGAN, () => this.showSpinner())
      .on(`${SAVED} ${SAVING_FAILED}`, () => this.hideSpinner());
  }

  /** Another tracker has taken the sensor away. */
  protected override getTopic(): unknown {
    return this.getSensorValue();
  }

  getSensorValue(): ISensorValue | undefined {
    return this.getControl().getSensorValue();
  }

  setSensorValue(sensorValue: ISensorValue): void {
    this.getControl().setSensorValue(sensorValue);
  }
}

export type ISensorManagement = SensorManagement;
