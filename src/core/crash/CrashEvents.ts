import { Classes } from '#core/system/Classes';

export class CrashEvents {
  static {
    Classes.createClass(CrashEvents, 'core.crash.CrashEvents');
  }

  /** Its data is how many crashes the driver has not confirmed yet. */
  static readonly UNCONFIRMED_CRASH_COUNT_UPDATED = 'UNCONFIRMED_CRASH_COUNT_UPDATED';
}
