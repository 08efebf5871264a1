import { Classes } from '#core/system/Classes';
import { PodActivation } from './PodActivation';

/** The same over the phone's background service. */
export class R7TrackerActivation extends PodActivation {
  static {
    Classes.createClass(R7TrackerActivation, 'products.corvane.ui.R7TrackerActivation');
  }
}

export type IR7TrackerActivation = R7TrackerActivation;
