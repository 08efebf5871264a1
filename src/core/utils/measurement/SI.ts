import { Classes } from '#core/system/Classes';
import { BaseMeasurement } from './BaseMeasurement';

/** Kilometres, litres and degrees Celsius: the units of the model and the server. */
export class SI extends BaseMeasurement {
  static {
    Classes.createClass(SI, 'core.utils.measurement.SI');
  }
}
