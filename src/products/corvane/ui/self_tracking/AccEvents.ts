import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { IAccEventsControl } from '#core/ui/self_tracking/v1/AccEventsControl';
import { Screen } from '#core/utils/Screen';

/** The phone watches how it is moved as long as the page is shown. So the screen stays awake. */
export class AccEvents extends Page<IAccEventsControl> {
  static {
    Classes.createClass(AccEvents, 'products.corvane.ui.AccEvents');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('editButton')!.on('vclick', () => this.goToPage('v1AccEventSettingsPage'));
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().start();
    Screen.disableSleeping(true, this);
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().finish();
    Screen.disableSleeping(false, this);
  }
}
