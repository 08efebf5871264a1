import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { AccessLogListControl } from './AccessLogListControl';

/** The screen on which the user sees who was signed in to his account. */
export class AccessLogList extends Page {
  static {
    Classes.createClass(AccessLogList, 'core.ui.AccessLogList');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().load();
    return super.doActivate(move);
  }

  private getControl(): AccessLogListControl {
    return this.ui<AccessLogListControl>('accessLogListControl')!;
  }
}
