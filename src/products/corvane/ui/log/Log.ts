import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import type { LogControl } from '#core/ui/log/LogControl';

/** Shows what the application logs, also what it logged while the page was not shown. */
export class Log extends Page {
  static {
    Classes.createClass(Log, 'products.corvane.ui.Log');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui<LogControl>('logControl')!.enableLogListener(true);
  }
}

export type ILog = Log;
