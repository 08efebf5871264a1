import { Classes } from '#core/system/Classes';

/** A sensor in what the account service tells of a vehicle's position. */
export class SensorCrm {
  static {
    Classes.createClass(SensorCrm, 'core.routes.crm.SensorCrm');
  }

  private m_name = '';
  private m_value = '';

  getSensorName(): string {
    return this.m_name;
  }

  getSensorValue(): string {
    return this.m_value;
  }

  loadFromData([name, value]: readonly [name: string, value: string]): void {
    this.m_name = name;
    this.m_value = value;
  }
}

export type ISensorCrm = SensorCrm;
