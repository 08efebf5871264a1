import { Classes } from '#core/system/Classes';
import type { IMeasurement } from './IMeasurement';
import { SI } from './SI';
import { US } from './US';

/** The ids of the systems of units. */
export class Types {
  static {
    Classes.createClass(Types, 'core.utils.measurement.Types');
  }

  static readonly SI = 'SI';
  static readonly US = 'US';

  static createInstance(id: string): IMeasurement | null {
    if (id === Types.SI) return new SI(id);
    return id === Types.US ? new US(id) : null;
  }
}
