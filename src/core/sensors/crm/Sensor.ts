import { Classes } from '#core/system/Classes';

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

/** What the account service tells of one sensor of a vehicle. */
export class Sensor {
  static {
    Classes.createClass(Sensor, 'core.sensors.crm.Sensor');
  }

  private m_entry: SensorEntry = { date: '0' };
  private m_iconOffset?: IconOffset;

  getName(): string | undefined {
    return this.m_entry.name;
  }

  getCodeName(): string | undefined {
    return this.m_entry.codename;
  }

  getValue(): string | undefined {
    return this.m_entry.value;
  }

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
