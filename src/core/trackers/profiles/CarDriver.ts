import { Classes } from '#core/system/Classes';
import type { ICarDriver } from './ICarDriver';

/** One of the three drivers of a vehicle. */
export class CarDriver implements ICarDriver {
  static {
    Classes.createClass(CarDriver, 'core.trackers.profiles.CarDriver');
  }

  firstName?: string;
  lastName?: string;
  midName?: string;
  mobilePhone?: string;
  workPhone?: string;
  homePhone?: string;
  answer?: string;

  constructor(details: ICarDriver = {}) {
    Object.assign(this, details);
  }
}
