import type { ILegendManager } from '#core/parsers/legend/ILegendManager';
import type { IHashTable } from '#core/system/IHashTable';
import type { ISensorDesc } from './ISensorDesc';
import type { ISensorValue, SensorValueEntry } from './ISensorValue';

/** The sensors of one tracker and their last values, both by the sensor's name. */
export interface ITrackerSensorValues {
  getImei(): string;
  getLastSensorValues(): IHashTable<ISensorValue>;
  /** Takes the readings of those sensors that it knows. */
  updateValues(entries: SensorValueEntry[]): void;
  getSensorDescs(): IHashTable<ISensorDesc>;
  /** The values of sensors that are no longer there go. */
  setSensorDescs(descs: IHashTable<ISensorDesc>): void;
  getLegendManager(): ILegendManager;
}
