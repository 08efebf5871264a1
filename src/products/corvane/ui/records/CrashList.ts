import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { CrashListControl } from '#core/ui/crash/CrashListControl';

/** The screen with the crashes of all the driver's vehicles. */
export class CrashList extends Page {
  static {
    Classes.createClass(CrashList, 'products.corvane.ui.CrashList');
  }

  override doActivate(move: PageMove): Outcome {
    this.ui<CrashListControl>('crashListControl')!.load();
    return super.doActivate(move);
  }
}
