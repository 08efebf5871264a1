import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { IAccEventSettingsControl } from '#core/ui/self_tracking/v1/AccEventSettingsControl';

/** When the phone feels an event. Whoever leaves the page has saved. */
export class V1AccEventSettings extends Page<IAccEventSettingsControl> {
  static {
    Classes.createClass(V1AccEventSettings, 'products.corvane.ui.V1AccEventSettings');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().setAccEventProps(appDomain.app.getAccEventCollector().getEventProps());
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().save();
  }

  protected override getControl(): IAccEventSettingsControl {
    return this.ui<IAccEventSettingsControl>('accEventSettingsControl')!;
  }
}
