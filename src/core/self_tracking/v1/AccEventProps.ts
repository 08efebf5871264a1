import { THRESHOLDS } from '#core/self_tracking/thresholds';
import { withStoredNumbers } from '#core/self_tracking/withStoredNumbers';
import { Classes } from '#core/system/Classes';

/** From when on an acceleration is an event, and how it is recorded. */
export class AccEventProps extends withStoredNumbers({
  ...THRESHOLDS,
  /** How long an event records. */
  CaptureTimeMS: ['captureTimeMS', 3000],
  /** So many readings before and after the greatest one are averaged. */
  IntervalOfAveraging: ['intervalOfAveraging', 3],
  /** The mean of so many readings decides whether an event begins. */
  IntervalOfAveragingOfAcc: ['intervalOfAveragingOfAcc', 25],
}) {
  static {
    Classes.createClass(AccEventProps, 'core.self_tracking.v1.AccEventProps');
  }
}

export type IAccEventProps = AccEventProps;
