import { Classes } from '#core/system/Classes';
import { BaseMeasurement } from './BaseMeasurement';

/** Miles, gallons and degrees Fahrenheit; values are converted where they are shown or typed. */
export class US extends BaseMeasurement {
  static {
    Classes.createClass(US, 'core.utils.measurement.US');
  }
}
