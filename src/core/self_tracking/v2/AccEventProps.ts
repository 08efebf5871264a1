import { THRESHOLDS } from '#core/self_tracking/thresholds';
import { withStoredNumbers } from '#core/self_tracking/withStoredNumbers';
import { Classes } from '#core/system/Classes';

/** From when on the mean acceleration of a window is an event, and how long a window is. */
export class AccEventProps extends withStoredNumbers({
  ...THRESHOLDS,
  AveragingWindowMS: ['averageWindow', 1000],
}) {
  static {
    Classes.createClass(AccEventProps, 'core.self_tracking.v2.AccEventProps');
  }
}

export type IAccEventProps = AccEventProps;
