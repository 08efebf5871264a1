import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import { Page } from '#core/ui/common/Page';
import type { TrackerListControl } from '#core/ui/trackers/TrackerListControl';
import { showEvent } from './showEvent';

/**
 * The status of the selected tracker, its commands and its events on one screen, for a start page that
 * declares it.
 */
export class Main extends Page {
  static {
    Classes.createClass(Main, 'products.corvane.ui.Main');
  }

  protected override m_titleId = 'HEADER_MENU_POPUP_MAIN';

  override onCreated(): void {
    super.onCreated();
    const events = this.ui('trackerEventList')!.ui<List<IEventLog>>('list')!;
    events.onChosen((event) => showEvent(event, this));
  }

  setTracker(tracker: ITracker | null): void {
    this.ui<Label>('header')!.setText(tracker?.getName() ?? '');
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  override doActivate(move: PageMove): Outcome {
    const tracker = appDomain.app.getTracker()!;
    this.setTracker(tracker);
    this.load();
    return super.doActivate(move);
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.load();
  }

  private load(): void {
    for (const id of ['trackerStatus', 'trackerCommandList', 'trackerEventList'])
      this.ui<TrackerListControl<never>>(id)!.load();
  }
}

export type IMain = Main;
