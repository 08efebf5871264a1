import type { Types } from '#core/parsers/legend/Types';
import { Classes } from '#core/system/Classes';
import type { ISensorDesc, SensorDescEntry } from './ISensorDesc';

/** A sensor of a tracker, apart from its values. */
export class SensorDesc implements ISensorDesc {
  static {
    Classes.createClass(SensorDesc, 'core.sensors.SensorDesc');
  }

  constructor(private readonly m_data: SensorDescEntry) {}

  getId(): string {
    return this.m_data.name;
  }

  getName(): string {
    return this.m_data.name;
  }

  getUnit(): string | undefined {
    return this.m_data.units;
  }

  getType(): Types | undefined {
    return this.m_data.data_type;
  }

  getGroupName(): string | undefined {
    return this.m_data.group;
  }

  getRawData(): SensorDescEntry {
    return this.m_data;
  }

  getLegendRawData(): SensorDescEntry['legend'] {
    return this.m_data.legend;
  }
}
