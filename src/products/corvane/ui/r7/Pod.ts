import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { BaseR7Control } from '#core/ui/devices/pod/BaseR7Control';

/** The owner's page for the link to his R7, which goes on when he leaves it. All pages about an R7 start their control alike. */
export class Pod extends Page<BaseR7Control> {
  static {
    Classes.createClass(Pod, 'products.corvane.ui.Pod');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().activate();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().deactivate();
  }

  /** Also on the pages that derive from this one. */
  protected override getControl(): BaseR7Control {
    return this.ui<BaseR7Control>('podControl')!;
  }
}

export type IPod = Pod;
