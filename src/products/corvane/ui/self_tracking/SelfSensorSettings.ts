import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { SelfSensorSettingsControl } from '#core/ui/self_tracking/SelfSensorSettingsControl';

/** How often the phone's sensors are read. Whoever leaves the page has saved. */
export class SelfSensorSettings extends Page<SelfSensorSettingsControl> {
  static {
    Classes.createClass(SelfSensorSettings, 'products.corvane.ui.SelfSensorSettings');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().setSelfTracker(appDomain.app.getSelfTracker());
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().save();
  }
}
