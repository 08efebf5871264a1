import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import { Page } from '#core/ui/common/Page';
import type { CabinetControl } from './CabinetControl';

/** Where the rows lead, by their values. */
const PAGES: Record<string, string> = {
  login: 'cabinetLoginEditorPage',
  trackerName: 'cabinetTrackerEditorPage',
};

/** The screen with the user's account and its ways to change it. */
export class Cabinet extends Page<CabinetControl> {
  static {
    Classes.createClass(Cabinet, 'products.corvane.ui.Cabinet');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui<List<string>>('cabinetList')!.onChosen((value) => {
      if (PAGES[value]) this.goToPage(PAGES[value]);
    });
  }

  protected override onBackButtonClick(): void {
    this.returnTo('optionsPage');
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().fill();
    return super.doActivate(move);
  }
}

export type ICabinet = Cabinet;
