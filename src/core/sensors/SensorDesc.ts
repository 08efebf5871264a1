import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';
import type { ISensorDesc, SensorDescEntry } from './ISensorDesc';

const NOTHING: SensorDescEntry = { name: '' };
const GETTERS = {
  getId: 'name',
  getName: 'name',
  getUnit: 'units',
  getType: 'data_type',
  getGroupName: 'group',
  getLegendRawData: 'legend',
} as const;

/** A sensor of a tracker, apart from its values. */
export class SensorDesc extends withGetters(NOTHING, GETTERS) implements ISensorDesc {
  static {
    Classes.createClass(SensorDesc, 'core.sensors.SensorDesc');
  }

  constructor(entry: SensorDescEntry) {
    super();
    this.m_entry = entry;
  }

  getRawData(): SensorDescEntry {
    return this.m_entry;
  }
}
