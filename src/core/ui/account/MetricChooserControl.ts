import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { IMeasurement } from '#core/utils/measurement/IMeasurement';

const NAMES: Record<string, string> = { SI: 'KM_C', US: 'MILE_F' };

/** Lets the user choose the units in which the application shows distances, speeds and temperatures. */
export class MetricChooserControl extends BaseUIControl {
  static {
    Classes.createClass(MetricChooserControl, 'core.ui.MetricChooserControl');
  }

  override onCreated(): void {
    super.onCreated();
    const manager = appDomain.app.getMeasurementManager!()!;
    const list = this.getList();
    list.setRenderer((system, $row) => void $row.find('#name').text(getName(system)));
    list.setDataProvider(manager.getItems());
    list.setSelectedItem(manager.getSelected());
    list.addCBSelectedItem((system) => manager.setSelected(system?.getId()));
    this.updateControl();
  }

  override updateControl(): void {
    super.updateControl();
    this.getList().invalidateData();
  }

  private getList(): List<IMeasurement> {
    return this.ui<List<IMeasurement>>('list')!;
  }
}

function getName(system: IMeasurement): string {
  const textId = NAMES[system.getId()];
  return textId ? Strings.get(textId) : system.getId();
}

export type IMetricChooserControl = MetricChooserControl;
