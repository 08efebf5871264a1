import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Pod } from './Pod';

/** The page on which a new R7 is activated. Who has no other vehicle can only leave as another user. */
export class PodActivation extends Pod {
  static {
    Classes.createClass(PodActivation, 'products.corvane.ui.PodActivation');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('exitButton')!.on('vclick', () => appDomain.app.getUIManager().changeUser());
  }

  protected override onBackButtonClick(): void {
    this.returnTo('trackerChooserPage');
  }

  override doActivate(move: PageMove): Outcome {
    const hasOthers = appDomain.app.getTrackerManager().getTrackers().getLength() > 1;
    this.ui('backButton')!.setVisible(hasOthers);
    this.ui('exitContainer')!.setVisible(!hasOthers);
    return super.doActivate(move);
  }
}

export type IPodActivation = PodActivation;
