import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { IAccEventSettingsControl } from '#core/ui/self_tracking/v2/AccEventSettingsControl';

/** When something on a trip is an event. Whoever leaves the page has saved. */
export class V2AccEventSettings extends Page<IAccEventSettingsControl> {
  static {
    Classes.createClass(V2AccEventSettings, 'products.corvane.ui.V2AccEventSettings');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().setAccEventProps(
      appDomain.app.getDrivingStyle().getAccEventCollector().getEventProps(),
    );
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().save();
  }

  protected override getControl(): IAccEventSettingsControl {
    return this.ui<IAccEventSettingsControl>('accEventSettingsControl')!;
  }
}
