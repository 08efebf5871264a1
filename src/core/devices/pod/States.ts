import { Classes } from '#core/system/Classes';
import { LS_States } from './LS_States';

/** The states that the R7 link and its log storage go through. */
export class States {
  static {
    Classes.createClass(States, 'core.devices.pod.States');
  }

  static readonly LS_States = LS_States;
}
