import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IMessage } from '#core/messages/IMessage';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { PagedListControl } from '#core/ui/common/more/PagedListControl';
import { tellFailure } from '#core/ui/common/tellFailure';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import type { BaseMessageControl } from './BaseMessageControl';
import { MessageFactory } from './MessageFactory';

/** The messages about the selected tracker. */
export class HistoryMessageListControl extends PagedListControl<IMessage> {
  static {
    Classes.createClass(HistoryMessageListControl, 'core.ui.messages.HistoryMessageListControl');
  }

  static readonly HISTORY_MESSAGES_COUNT = 5;

  protected override readonly m_goesOnAfterFailure = true;
  private m_tracker: ITracker | null = null;
  /** For the service to mark all messages as read. */
  private readonly m_reading = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((message, $row) => this.renderMessage(message, $row));
    list.addItemsWatch(['getIsRead', 'loadFromData']);
    this.ui('readAllButton')!.on('vclick', () => this.readAll());
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.clear();
  }

  /** Loads the newest messages. */
  loadHistory(): void {
    this.load();
  }

  /** What was loaded counts as read. */
  setLoadedMessagesIsRead(): void {
    const unread = this.getItems()
      .toArray()
      .filter((message) => !message.getIsRead());
    appDomain.app.getMessageManager().setIsReadAllByIds(unread.map((message) => message.getId()));
  }

  protected override getItems(): IHashTableCollection<IMessage> {
    return appDomain.app.getMessageManager().getHistoryMessages();
  }

  protected override getTime(message: IMessage): number {
    return message.getDate().getTime();
  }

  protected override getCounts(): { count: number; limit: number } {
    return { count: HistoryMessageListControl.HISTORY_MESSAGES_COUNT, limit: Number.POSITIVE_INFINITY };
  }

  protected override request(offset: number, count: number): Outcome<unknown[], RequestFailure> {
    return appDomain.app.getMessageManager().loadHistory({
      append: offset > 0,
      lastStart: offset,
      lastEnd: offset + count - 1,
      imei: this.m_tracker?.getImei(),
    });
  }

  private readAll(): void {
    if (this.m_reading.getIsOn()) return;
    const reading = appDomain.app
      .getMessageManager()
      .setIsReadAll()
      .done(() => tellUser('MARK_MESSAGES_AS_READED', 'NOTIFY'))
      .fail((...failure) => tellFailure(failure, { page: this.getParentPage() }));
    this.whenHere(reading, this.m_reading).done(() => this.loadHistory());
  }

  private renderMessage(message: IMessage, $row: JQuery): void {
    const $placementContainer = $row.find('#messageContainer');
    const shown = $placementContainer.children().iui<BaseMessageControl>();
    if (shown) shown.setMessage(message);
    else
      MessageFactory.createInstance({
        message,
        listMode: true,
        $placementContainer,
        uiManager: this.m_uiManager,
      });
  }
}

export type IHistoryMessageListControl = HistoryMessageListControl;
