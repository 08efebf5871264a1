import { Deferred, follow, type Outcome, resolved } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { Log } from '#core/debug/Log';
import { isCancelled } from '#core/net/cancelled';
import type { Request, RequestData } from '#core/net/hvAjax';
import { PageLoads } from '#core/net/PageLoads';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { OwnedManager } from '#core/user/OwnedManager';
import { Task } from '#core/utils/Task';
import { type Listed, toList } from '#core/utils/toList';
import type { MessageEntry } from './IMessage';
import type { IMessageManager, MessageHistoryParams } from './IMessageManager';
import { Message } from './Message';
import { MessageEvents } from './MessageEvents';

interface MessagesReply {
  notifications?: { notification?: Listed<MessageEntry> } | '';
  /** From when on a later request has to ask for changes. */
  ts?: string;
}

/**
 * The messages about the selected tracker: the unread ones, for which it asks again and again, and those of
 * the past, which are loaded page by page. A message that is in both has a record in each.
 */
export class MessageManager extends OwnedManager implements IMessageManager {
  static {
    Classes.createClass(MessageManager, 'core.messages.MessageManager');
  }

  static readonly MESSAGE_OPTIONS = { unreadReloadTimeout: 40_000 };

  static {
    Consts.copyTo(MessageManager);
  }

  private readonly m_unreadMessages = new HashTableCollection<Message>();
  private readonly m_historyMessages = new HashTableCollection<Message>();
  private readonly m_historyPages = new PageLoads();
  private readonly m_loadUnreadTask = new Task({
    func: () => this.askForUnread(),
    timeout: MessageManager.MESSAGE_OPTIONS.unreadReloadTimeout,
  });
  private m_autoUnreadReload = false;
  private m_autoUnreadParamsFunc?: (fields: Record<string, unknown>) => void;
  private m_countUnreadMessages?: number;
  /** The server's mark of its last answer; 0 until there is one for this tracker. */
  private m_unreadTimeStamp = 0;
  private m_tracker: ITracker | null = null;
  /** The last time that the server was told what was read. */
  private m_lastRead: Outcome<unknown[], RequestFailure> = resolved();

  constructor() {
    super();
    this.on<Message>(MessageEvents.MESSAGE_IS_READ, (_, message) => this.onMessageRead(message));
  }

  override release(): void {
    super.release();
    this.dispose();
  }

  dispose(): void {
    this.m_loadUnreadTask.stop();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.m_unreadTimeStamp = 0;
    this.m_countUnreadMessages = undefined;
    this.m_unreadMessages.removeAllItems();
    this.m_historyMessages.removeAllItems();
    if (this.updateTask()) this.m_loadUnreadTask.callAnew();
  }

  getUnreadMessages(): IHashTableCollection<Message> {
    return this.m_unreadMessages;
  }

  getHistoryMessages(): IHashTableCollection<Message> {
    return this.m_historyMessages;
  }

  getLastUnreadMessage(): Message | undefined {
    return findLast(this.m_unreadMessages);
  }

  getLastHistoryMessage(): Message | undefined {
    return findLast(this.m_historyMessages);
  }

  getCountUnreadMessages(): number | undefined {
    return this.m_countUnreadMessages;
  }

  getIsUnreadMessagesExist(): boolean {
    return this.m_unreadMessages.toArray().some((message) => !message.getIsRead());
  }

  getAutoUnreadReload(): boolean {
    return this.m_autoUnreadReload;
  }

  setAutoUnreadReload(on: boolean): void {
    this.m_autoUnreadReload = on;
    if (this.updateTask()) this.loadUnread();
  }

  setAutoUnreadParamsFunc(func: ((fields: Record<string, unknown>) => void) | undefined): void {
    this.m_autoUnreadParamsFunc = func;
  }

  loadUnread(): Outcome<[], RequestFailure> | undefined {
    return this.m_loadUnreadTask.callNow() as Outcome<[], RequestFailure> | undefined;
  }

  loadHistory(params: MessageHistoryParams): Outcome<unknown[], RequestFailure> {
    const { dateStart, dateEnd, eventTypes, append } = params;
    const imei = this.m_tracker?.getImei();
    const fields = {
      ...(imei && { imei }),
      ...(dateStart && { datestart: roundToSeconds(dateStart) }),
      ...(dateEnd && { dateend: roundToSeconds(dateEnd) }),
      ...(eventTypes && { eventtypes: eventTypes.join(',') }),
      criticalunread: params.criticalUnread,
      isread: params.isRead,
      laststart: params.lastStart,
      lastend: params.lastEnd,
    };
    const request = () =>
      this.afterReading(() => this.load(fields)).fail((...failure) =>
        warn('Не удалось загрузить историю сообщений', failure),
      );
    return this.m_historyPages.load(!append, request, (reply) => {
      if (!this.isAbout(imei)) return;
      updateRecords(this.m_historyMessages, readEntries(reply), {
        getKey,
        make: () => new Message(params.imei, this),
        append,
      });
    });
  }

  setIsReadAll(): Outcome<unknown[], RequestFailure> {
    const imei = this.m_tracker?.getImei();
    return this.tellRead({}).done(() => {
      if (!imei || imei !== this.m_tracker?.getImei()) return;
      this.m_unreadMessages.removeAllItems();
      this.setCount(0);
      this.trigger(MessageEvents.ALL_MESSAGE_IS_READ, this);
    });
  }

  setIsReadAllByIds(
    ids = this.m_unreadMessages.toArray().map((message) => message.getId()),
  ): Outcome<unknown[], RequestFailure> | undefined {
    if (!ids.length) return undefined;
    const collections = [this.m_unreadMessages, this.m_historyMessages];
    return this.tellRead({ notifications: ids.join(',') }).done(() => {
      for (const messages of collections) for (const id of ids) messages.getItem(id)?.__setIsRead();
      for (const messages of collections) {
        changeAtOnce(messages, () => {
          for (const id of ids) messages.removeItem(id);
        });
      }
    });
  }

  /** Lets the task run while it is wanted. Answers whether it is. */
  private updateTask(): boolean {
    const isWanted = this.m_autoUnreadReload && this.m_tracker !== null;
    if (isWanted) this.m_loadUnreadTask.start();
    else this.m_loadUnreadTask.stop();
    return isWanted;
  }

  private askForUnread(): Outcome<[], RequestFailure> | undefined {
    const imei = appDomain.app.getTracker()?.getImei();
    if (!imei && !servesDrivers()) return undefined;
    return this.afterReading(() => this.requestUnread(imei));
  }

  /** Before the server knows it, what the user has just read would come back as new. */
  private afterReading<D extends unknown[]>(
    request: () => Outcome<D, RequestFailure>,
  ): Outcome<D, RequestFailure> {
    const result = new Deferred<D, RequestFailure>();
    this.m_lastRead.always(() => follow(request(), result));
    return result.promise();
  }

  private requestUnread(imei: string | undefined): Outcome<[], RequestFailure> {
    const fields: Record<string, unknown> = {
      ...(imei && { imei }),
      ...(this.m_unreadTimeStamp ? { changedfrom: this.m_unreadTimeStamp } : { isread: false }),
    };
    this.m_autoUnreadParamsFunc?.(fields);
    // A list goes out as its elements with commas between them.
    return this.load(fields as RequestData)
      .fail((...failure) => warn('Не удалось загрузить непрочитанные сообщения', failure))
      .then((reply) => {
        if (this.isAbout(imei) && reply.notifications) this.onUnreadLoaded(reply, imei);
      });
  }

  /** The first answer holds all unread messages, a later one those that are new or were read since. */
  private onUnreadLoaded(reply: MessagesReply, imei: string | undefined): void {
    const isFirst = !this.m_unreadTimeStamp;
    const countBefore = this.m_countUnreadMessages;
    const added: Message[] = [];
    const entries = readEntries(reply);
    const isReadNow = ({ isread }: MessageEntry) => !isFirst && isread === 'True';
    changeAtOnce(this.m_unreadMessages, () => {
      for (const id of entries.filter(isReadNow).map(getKey)) {
        this.m_unreadMessages.removeItem(id);
        this.m_historyMessages.getItem(id)?.__setIsRead();
      }
      this.m_unreadTimeStamp = Number.parseInt(reply.ts ?? '', 10) || 0;
      updateRecords(
        this.m_unreadMessages,
        entries.filter((entry) => !isReadNow(entry)),
        {
          getKey,
          make: () => {
            const message = new Message(imei, this);
            added.push(message);
            return message;
          },
          append: true,
        },
      );
    });
    // What was read while the answer was on its way is no news any more.
    const count = this.m_unreadMessages.toArray().filter((message) => !message.getIsRead()).length;
    if (isFirst || count !== countBefore) this.setCount(count);
    this.trigger(MessageEvents.UNREAD_MESSAGES_LOADED);
    if (added.length) this.trigger(MessageEvents.NEW_UNREAD_MESSAGES, added);
  }

  /** Whoever reads a message in the history has read it among the unread ones, where it is counted. */
  private onMessageRead(message: Message): void {
    const counted = this.m_unreadMessages.getItem(message.getId());
    if (counted === message) this.setCount(this.m_countUnreadMessages! - 1);
    else counted?.__setIsRead();
  }

  private setCount(count: number): void {
    this.m_countUnreadMessages = count;
    this.trigger(MessageEvents.UNREAD_COUNT_UPDATED, count);
  }

  /** Whether an answer about that tracker is still of interest. */
  private isAbout(imei: string | undefined): boolean {
    return servesDrivers() || imei === this.m_tracker?.getImei();
  }

  private load(fields: RequestData): Request<MessagesReply> {
    return this.askService<MessagesReply>(urls.MESSAGES_URL, fields);
  }

  private tellRead(fields: RequestData): Outcome<unknown[], RequestFailure> {
    const imei = this.m_tracker?.getImei();
    this.m_lastRead = this.askService(urls.MESSAGE_READ_URL, { ...fields, ...(imei && { imei }) });
    return this.m_lastRead;
  }
}

/** Drivers get messages without a tracker of their own. */
const servesDrivers = (): boolean => consts.APPLICATION_SUPPORT_WORK_WITH_DRIVER === true;

/** A message without an id is known by its time. */
const readEntries = ({ notifications }: MessagesReply) =>
  toList(notifications ? notifications.notification : undefined).map((entry) => ({
    ...entry,
    id: entry.id || entry.time,
  }));

const getKey = ({ id }: { id: string }): string => id;

const roundToSeconds = (date: Date): number => Math.round(date.getTime() / 1000);

/** The latest; of several at one time the first. */
const findLast = (messages: IHashTableCollection<Message>): Message | undefined =>
  messages
    .toArray()
    .reduce<Message | undefined>(
      (last, message) => (last && last.getDate() >= message.getDate() ? last : message),
      undefined,
    );

function warn(text: string, failure: RequestFailure): void {
  if (!isCancelled(failure)) Log.warn(text);
}
