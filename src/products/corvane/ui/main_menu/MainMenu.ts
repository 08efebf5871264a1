import { Deferred, type Outcome } from '#core/base/Deferred';
import type { IMessageManager } from '#core/messages/IMessageManager';
import { MessageEvents } from '#core/messages/MessageEvents';
import { hvTransBase } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import * as ServiceIds from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import { Page } from '#core/ui/common/Page';
import { tellFailure } from '#core/ui/common/tellFailure';
import { askUser, tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import { isInShortStatus } from '#core/ui/trackers/isInShortStatus';
import type { TrackerStatusControl } from '#core/ui/trackers/TrackerStatusControl';
import { whileSignedIn } from '#core/user/whileSignedIn';
import { now } from '#platform/clock';
import { isInTariff, showRowsByTariff } from '#products/corvane/ui/common/tariff';
import { makeHelpRequestPacket } from './HelpRequestPacket';
import { showAddedRows } from './menuRows';

/**
 * The home screen: the chosen tracker, the ways to everything about it and, if the tariff has it, help on
 * the road. While it is shown, the tracker is watched.
 */
export class MainMenu extends Page {
  static {
    Classes.createClass(MainMenu, 'products.corvane.ui.MainMenu');
  }

  static readonly TRIP_SOCRING_ID = 'tripScoring';
  static readonly SCORE_REPORT_ID = 'scoreReport';
  static readonly TRACKER_EVENTS_HISTORY_ID = 'trackerEvents';
  static readonly TRACKER_STATUS = 'trackerStatus';

  protected override m_titleId = 'HEADER_MENU_POPUP_MAIN';
  protected override m_isBackAllow = false;
  /** The tracker that the page shows, or showed last. */
  private m_tracker: ITracker | null = null;
  /** Counts the unread messages of the user who sees the page. */
  private m_messages?: IMessageManager;

  override onCreated(): void {
    super.onCreated();
    this.ui<List<string>>('mainList')!.onChosen((value) => this.goToPage(PAGES[value] ?? value));
    this.getShortStatus().setFilter(isInShortStatus);
    this.ui('helpButton')!.on('vclick', () => this.onHelpButton());
    this.ui('messagesButtonCountContainer')!.on('vclick', () => this.goToPage('historyMessageListPage'));
  }

  /** Names the page after the tracker, also while it is hidden: nobody finds there the name of a former user's. */
  setTracker(tracker: ITracker | null): void {
    this.ui<Label>('header')!.setText(tracker?.getName() ?? '');
  }

  override doActivate(move: PageMove = {}): Outcome {
    const { app } = appDomain;
    this.m_tracker = app.getTracker();
    this.setTracker(this.m_tracker);
    showRowsByTariff(this, ROW_SERVICES);
    showAddedRows(this);
    this.ui('helpButtonContainer')!.setVisible(isInTariff(ServiceIds.TRACKER_HELP_ON_ROAD));
    this.m_tracker?.setMonitoringEnabled(true);
    this.m_messages = app.getMessageManager();
    this.m_messages.on(MessageEvents.UNREAD_COUNT_UPDATED, this.showUnreadCount);
    this.m_messages.setAutoUnreadReload(true);
    this.showUnreadCount();
    const status = this.getShortStatus();
    status.setVisible(isInTariff(ServiceIds.TRACKER_MONITORING));
    status.setAutoReload(true);
    status.load();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.m_tracker?.setMonitoringEnabled(false);
    this.m_messages?.setAutoUnreadReload(false);
    this.m_messages?.off(MessageEvents.UNREAD_COUNT_UPDATED, this.showUnreadCount);
    this.getShortStatus().setAutoReload(false);
  }

  /** Calls for help for the tracker that the page shows. */
  requestHelp(): Outcome<[], RequestFailure> {
    const result = new Deferred<[], RequestFailure>();
    const packet = makeHelpRequestPacket(this.m_tracker?.getImei() ?? '', now());
    hvTransBase(urls.COORDS_RECEIVER_URL, packet, { keepClear: true })
      .done(() => result.resolve())
      .fail((...failure) => {
        const [response, kind] = failure;
        // The receiver accepts in plain words, which are no XML; only a refusal is. An empty answer is none.
        if (kind === 'exception' && /^\s*[^\s<]/.test(response?.text ?? '')) result.resolve();
        else result.reject(...failure);
      });
    return result.promise();
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    if (!tracker) return;
    this.doDeactivate();
    this.doActivate();
  }

  private readonly showUnreadCount = (): void => {
    const count = this.m_messages?.getCountUnreadMessages() ?? 0;
    this.ui<Label>('messagesButtonCountLabel')!.setText(count ? String(count) : '');
    this.ui('messagesButtonCountLabelContainer')!.setVisible(count > 0);
  };

  private getShortStatus(): TrackerStatusControl {
    return this.ui<TrackerStatusControl>('trackerShortStatusControl')!;
  }

  private onHelpButton(): void {
    askUser('SEND_HELP_REQ').done(() => {
      new Wait(this)
        .follow(whileSignedIn(this.requestHelp()))
        .done(() => tellUser('TRACKER_HELP_RESPONSE'))
        .fail((...failure) => tellFailure(failure, { page: this, topicId: 'HELP_ON_ROAD' }));
    });
  }
}

/** Where the rows lead, by their values; those that are added have the page's id. */
const PAGES: Record<string, string> = {
  trackerCommands: 'trackerCommandListPage',
  [MainMenu.TRACKER_STATUS]: 'trackerStatusPage',
  [MainMenu.TRACKER_EVENTS_HISTORY_ID]: 'trackerEventListPage',
  options: 'optionsPage',
  map: 'mapPage',
  support: 'supportPage',
  [MainMenu.TRIP_SOCRING_ID]: 'tripScoringPage',
  [MainMenu.SCORE_REPORT_ID]: 'scoringReportPage',
  messages: 'historyMessageListPage',
};

const ROW_SERVICES = {
  [MainMenu.TRIP_SOCRING_ID]: ServiceIds.TRACKER_SCORING,
  [MainMenu.TRACKER_EVENTS_HISTORY_ID]: ServiceIds.TRACKER_EVENTS_HISTORY,
  [MainMenu.TRACKER_STATUS]: ServiceIds.TRACKER_MONITORING,
};

export type IMainMenu = MainMenu;
