import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { IDrivingStyleControl } from '#core/ui/self_tracking/driving/DrivingStyleControl';

/** How the phone's user drives. A trip goes on when he leaves the page. */
export class DrivingStyle extends Page<IDrivingStyleControl> {
  static {
    Classes.createClass(DrivingStyle, 'products.corvane.ui.DrivingStyle');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().start();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().stop();
  }
}
