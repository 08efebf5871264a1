import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { HistoryMessageListControl } from '#core/ui/messages/HistoryMessageListControl';

/** The messages about the selected tracker. No new ones pop up while their reader is here. */
export class HistoryMessageList extends Page<HistoryMessageListControl> {
  static {
    Classes.createClass(HistoryMessageList, 'products.corvane.ui.messages.HistoryMessageList');
  }

  override doActivate(move: PageMove = {}): Outcome {
    appDomain.app.getMessageManager().setAutoUnreadReload(false);
    this.getControl().loadHistory();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.getControl().setLoadedMessagesIsRead();
    appDomain.app.getMessageManager().setAutoUnreadReload(true);
  }

  /** A renewed sign-in leaves the page standing, but brings a new message manager. */
  override onTrackerChanged(tracker: ITracker | null): void {
    if (tracker) this.doActivate();
  }
}

export type IHistoryMessageList = HistoryMessageList;
