import { Classes } from '#core/system/Classes';
import { LS_States } from './LS_States';
import { R7C_States } from './R7C_States';
import { R7C_Statuses } from './R7C_Statuses';

/** The states that the R7 link and its log storage go through. */
export class States {
  static {
    Classes.createClass(States, 'core.devices.pod.States');
  }

  static readonly R7C_States = R7C_States;
  static readonly R7C_Statuses = R7C_Statuses;
  static readonly LS_States = LS_States;
}
