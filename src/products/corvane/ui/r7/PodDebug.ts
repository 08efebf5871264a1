import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { PodDebugControl } from '#core/ui/devices/pod/PodDebugControl';

/** The page on which an engineer drives a tracker by hand. */
export class PodDebug extends Page<PodDebugControl> {
  static {
    Classes.createClass(PodDebug, 'products.corvane.ui.PodDebug');
  }

  protected override onBackButtonClick(): void {
    if (!this.getControl().handleBack()) super.onBackButtonClick();
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().start();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().finish();
  }

  protected override getControl(): PodDebugControl {
    return this.ui<PodDebugControl>('podDebug')!;
  }
}

export type IPodDebug = PodDebug;
