import { Classes } from '#core/system/Classes';
import type { IMeasurement } from './IMeasurement';

export class BaseMeasurement implements IMeasurement {
  static {
    Classes.createClass(BaseMeasurement, 'core.utils.measurement.BaseMeasurement');
  }

  constructor(private readonly m_id: string) {}

  getId(): string {
    return this.m_id;
  }
}
