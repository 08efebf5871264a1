import { Classes } from '#core/system/Classes';
import { AccEventsControl as EventsControl } from '#core/ui/self_tracking/v1/AccEventsControl';

/** The same panel under the name of the second generation of detectors. */
export class AccEventsControl extends EventsControl {
  static {
    Classes.createClass(AccEventsControl, 'core.ui.self_tracking.v2.AccEventsControl');
  }
}

export type IAccEventsControl = AccEventsControl;
