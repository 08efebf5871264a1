import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import { onceDrawn } from '#core/ui/common/more/onceDrawn';
import { Page } from '#core/ui/common/Page';
import type { TrackerChooserControl } from '#core/ui/sign_in/TrackerChooserControl';

/** The screen on which the user picks the tracker to work with. */
export class TrackerChooser extends Page {
  static {
    Classes.createClass(TrackerChooser, 'products.corvane.ui.TrackerChooser');
  }

  protected override m_historyData: Record<string, unknown> = { nextPageId: 'mainMenuPage' };

  override onCreated(): void {
    super.onCreated();
    const list = this.getChooser().ui<List<ITracker>>('list')!;
    list.onChosen((tracker) => this.onTrackerSelected(tracker));
  }

  override doActivate(move: PageMove): Outcome {
    this.getChooser().fillTrackers();
    return super.doActivate(move);
  }

  private getChooser(): TrackerChooserControl {
    return this.ui<TrackerChooserControl>('trackerChooser')!;
  }

  /** The page flow may put the policies or the activation of the tracker before the next page. */
  private onTrackerSelected(tracker: ITracker): void {
    appDomain.app.setTracker(tracker);
    // The next page has much to build.
    this.whenHere(onceDrawn(this)).done(() => this.goToNextPage());
  }
}

export type ITrackerChooser = TrackerChooser;
