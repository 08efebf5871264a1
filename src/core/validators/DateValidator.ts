import { Classes } from '#core/system/Classes';
import { beginOfDay } from '#core/utils/calendar';
import { now } from '#platform/clock';
import { BaseValidator } from './BaseValidator';

/** A period that does not reach into the future and is not too long. */
export class DateValidator extends BaseValidator<
  [from: Date, to: Date, maxInterval?: number, onlyDate?: boolean]
> {
  static {
    Classes.createClass(DateValidator, 'core.validators.DateValidator');
  }

  constructor(from?: Date, to?: Date, maxInterval?: number) {
    super();
    if (from && to) this.validate(from, to, maxInterval);
  }

  /** `maxInterval` counts in milliseconds; with `onlyDate` the times of day don't count. */
  protected override accepts(from: Date, to: Date, maxInterval?: number, onlyDate = false): boolean {
    const [start, end] = [from, to].map((date) => (onlyDate ? beginOfDay(date) : date).getTime());
    return start <= end && end <= now() && end - start <= (maxInterval ?? Number.POSITIVE_INFINITY);
  }
}
