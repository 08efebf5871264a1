import type { Outcome } from '#core/base/Deferred';
import type { IMessage } from '#core/messages/IMessage';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/more/Notice';
import type { Scroll } from '#core/ui/common/Scroll';
import { MessageFactory } from './MessageFactory';

/** The messages about the selected tracker, the newest first. Older ones follow when their reader comes to the end. */
export class HistoryMessageListControl extends BaseUIControl {
  static {
    Classes.createClass(HistoryMessageListControl, 'core.ui.messages.HistoryMessageListControl');
  }

  static readonly HISTORY_MESSAGES_COUNT = 5;

  private m_tracker: ITracker | null = null;
  /** The place of the next message to ask for. */
  private m_index = 0;
  private m_load?: Outcome<unknown[], RequestFailure> = undefined;

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((message, $row) => this.renderMessage(message, $row));
    list.addItemsWatch(['getIsRead', 'loadFromData']);
    this.getScroll().onScrollEvent('scrollEnd', () => this.loadMoreAtEnd());
    this.ui('retryButton')!.on('vclick', () => this.loadHistory());
    this.ui('readAllButton')!.on('vclick', () => this.readAll());
  }

  /** Who has left the page is not told of a load that fails. */
  override notifyParentHide(): void {
    super.notifyParentHide();
    this.endLoad();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.endLoad();
    this.getList().setDataProvider(undefined);
    this.setNotice(false);
  }

  /** Loads the newest messages. */
  loadHistory(): void {
    this.endLoad();
    this.m_index = 0;
    this.getScroll().scrollTo(0, 0);
    this.showSpinner();
    this.load(false);
  }

  /** What was loaded counts as read. */
  setLoadedMessagesIsRead(): void {
    const manager = appDomain.app.getMessageManager();
    const messages = manager.getHistoryMessages().toArray();
    const unread = messages.filter((message) => !message.getIsRead());
    manager.setIsReadAllByIds(unread.map((message) => message.getId()));
  }

  private loadMoreAtEnd(): void {
    const scroll = this.getScroll();
    if (this.m_load || scroll.getY() !== scroll.getMaxScrollY()) return;
    this.ui('tinySpinner')!.setVisible(true);
    this.load(true);
  }

  private load(append: boolean): void {
    const { app } = appDomain;
    const count = HistoryMessageListControl.HISTORY_MESSAGES_COUNT;
    const load = app.getMessageManager().loadHistory({
      append,
      lastStart: this.m_index,
      lastEnd: this.m_index + count - 1,
      imei: this.m_tracker?.getImei(),
    });
    this.m_load = load;
    load
      .done(() => {
        if (!this.endLoad(load)) return;
        this.m_index += count;
        this.showMessages();
      })
      .fail((...failure) => {
        if (!this.endLoad(load)) return;
        this.setNotice(!getMessages().getLength(), true);
        app.getUIManager().alertHttpError(...failure);
      });
  }

  /** Ends the wait for messages. Answers whether this load was still awaited, and not a later one. */
  private endLoad(load = this.m_load): boolean {
    if (!load || load !== this.m_load) return false;
    this.m_load = undefined;
    this.hideSpinner();
    this.ui('tinySpinner')!.setVisible(false);
    return true;
  }

  private showMessages(): void {
    const messages = getMessages();
    this.getList().setDataProvider(messages, { sort: newestFirst });
    this.setNotice(!messages.getLength());
    // On a large screen the messages may leave nothing to scroll, and nobody would see that there are more.
    if (messages.getLength() >= this.m_index) this.loadMoreAtEnd();
  }

  private setNotice(isEmpty: boolean, isFailed = false): void {
    const notice = this.ui<Notice>('notice')!;
    this.getList().setVisible(!isEmpty);
    if (isEmpty) notice.tell(isFailed);
    else notice.setVisible(false);
  }

  private readAll(): void {
    const uiManager = appDomain.app.getUIManager();
    appDomain.app
      .getMessageManager()
      .setIsReadAll()
      .done(() => {
        uiManager.alert(Strings.get('MARK_MESSAGES_AS_READED'), Strings.get('NOTIFY'));
        this.loadHistory();
      })
      .fail(() => uiManager.alert(Strings.get('ERROR_MESSAGE'), Strings.get('ERROR')));
  }

  private renderMessage(message: IMessage, $row: JQuery): void {
    const $placementContainer = $row.find('#messageContainer');
    $placementContainer.children().iui()?.remove();
    MessageFactory.createInstance({
      message,
      listMode: true,
      $placementContainer,
      uiManager: this.m_uiManager,
    });
  }

  private getList(): List<IMessage> {
    return this.ui<List<IMessage>>('list')!;
  }

  private getScroll(): Scroll {
    return this.ui<Scroll>('scroll')!;
  }
}

const getMessages = () => appDomain.app.getMessageManager().getHistoryMessages();

const newestFirst = (a: IMessage, b: IMessage): number => b.getDate().getTime() - a.getDate().getTime();

export type IHistoryMessageListControl = HistoryMessageListControl;
