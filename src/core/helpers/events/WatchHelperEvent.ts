import { Classes } from '#core/system/Classes';

/** The record of a watched call told as an event. */
export class WatchHelperEvent {
  static {
    Classes.createClass(WatchHelperEvent, 'core.helpers.events.WatchHelperEvent');
  }

  static readonly FUNC_CALL_ = 'FUNC_CALL_';

  constructor(readonly data?: unknown) {}
}
