import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

export interface SensorEntry {
  name?: string;
  codename?: string;
  value?: string;
  /** Unix time, in seconds. */
  date?: string;
}

/** Where an icon lies in the picture of all icons, in pixels. */
export interface IconOffset {
  x: number;
  y: number;
}

const NOTHING: SensorEntry = { date: '0' };
const GETTERS = { getName: 'name', getCodeName: 'codename', getValue: 'value' } as const;

/** What the account service tells of one sensor of a vehicle. */
export class Sensor extends withGetters(NOTHING, GETTERS) {
  static {
    Classes.createClass(Sensor, 'core.sensors.crm.Sensor');
  }

  private m_iconOffset?: IconOffset;

  /** In whole seconds since 1970. */
  getTime(): number {
    return Number.parseInt(this.m_entry.date ?? '', 10);
  }

  getIconOffset(): IconOffset | undefined {
    return this.m_iconOffset;
  }

  setIconOffset(offset: IconOffset | undefined): void {
    this.m_iconOffset = offset;
  }

  loadFromData(entry: SensorEntry): void {
    this.m_entry = entry;
  }
}

export type ISensor = Sensor;
