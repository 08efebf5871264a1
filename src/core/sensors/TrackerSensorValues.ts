import { Legend } from '#core/parsers/legend/Legend';
import { LegendManager } from '#core/parsers/legend/LegendManager';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { IHashTable } from '#core/system/IHashTable';
import type { ISensorDesc } from './ISensorDesc';
import type { TrackerSensorDescs } from './ISensorManager';
import type { ISensorValue, SensorValueEntry } from './ISensorValue';
import type { ITrackerSensorValues } from './ITrackerSensorValues';
import { SensorValue } from './SensorValue';

/** The sensors of one tracker and their last values, which keep their legends from reading to reading. */
export class TrackerSensorValues implements ITrackerSensorValues {
  static {
    Classes.createClass(TrackerSensorValues, 'core.sensors.TrackerSensorValues');
  }

  private readonly m_imei: string;
  private m_sensorDescs: IHashTable<ISensorDesc>;
  private readonly m_sensorValues = new HashTable<ISensorValue>();
  private readonly m_legendManager = new LegendManager();

  constructor({ imei, sensorDescs }: TrackerSensorDescs) {
    this.m_imei = imei;
    this.m_sensorDescs = sensorDescs;
  }

  getImei(): string {
    return this.m_imei;
  }

  getLastSensorValues(): HashTable<ISensorValue> {
    return this.m_sensorValues;
  }

  updateValues(entries: SensorValueEntry[]): void {
    for (const entry of entries) {
      const desc = entry.data && this.m_sensorDescs.getItem(entry.data.name);
      if (!desc) continue;
      const value = this.m_sensorValues.getItem(desc.getId()) ?? this.addValue(desc);
      value.legend?.setValuesContextAt(entry, 0);
      value.setData(desc, entry);
    }
  }

  getSensorDescs(): IHashTable<ISensorDesc> {
    return this.m_sensorDescs;
  }

  setSensorDescs(descs: IHashTable<ISensorDesc>): void {
    this.m_sensorDescs = descs;
    this.m_sensorValues.filterItems((_, name) => Boolean(descs.getItem(name)));
  }

  getLegendManager(): LegendManager {
    return this.m_legendManager;
  }

  private addValue(desc: ISensorDesc): ISensorValue {
    const id = desc.getId();
    const data = desc.getLegendRawData();
    const value = new SensorValue();
    if (data) {
      value.legend = new Legend(id, data, this.m_legendManager);
      value.legend.setDesc(`Блок ${this.m_imei}`);
      value.legend.setValuesContextAt(desc.getRawData(), 1);
      this.m_legendManager.getLegends().addItem(id, value.legend);
    }
    this.m_sensorValues.addItem(id, value);
    return value;
  }
}
