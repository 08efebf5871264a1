import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITracker } from '#core/trackers/ITracker';
import type { IMessage } from './IMessage';

/** Which messages of the past to load; what is left out does not narrow the choice. */
export interface MessageHistoryParams {
  dateStart?: Date;
  dateEnd?: Date;
  eventTypes?: string[];
  criticalUnread?: boolean;
  isRead?: boolean;
  /** The first and last place in the history, from 0. */
  lastStart?: number;
  lastEnd?: number;
  /** Keeps the messages that are loaded already. */
  append?: boolean;
  imei?: string;
}

/** The messages about one tracker. Fires the events of `MessageEvents`. */
export interface IMessageManager extends Observable {
  getTracker(): ITracker | null;
  setTracker(tracker: ITracker | null): void;
  getUnreadMessages(): IHashTableCollection<IMessage>;
  getLastUnreadMessage(): IMessage | undefined;
  /** None before the server has answered for this tracker. */
  getCountUnreadMessages(): number | undefined;
  getIsUnreadMessagesExist(): boolean;
  getHistoryMessages(): IHashTableCollection<IMessage>;
  getLastHistoryMessage(): IMessage | undefined;
  /** Whether the manager asks for unread messages by itself. */
  getAutoUnreadReload(): boolean;
  setAutoUnreadReload(on: boolean): void;
  /** The function may change the fields of each such request before it leaves. */
  setAutoUnreadParamsFunc(func: ((fields: Record<string, unknown>) => void) | undefined): void;
  /** None when there is no tracker to ask for. */
  loadUnread(): Outcome<[], RequestFailure> | undefined;
  loadHistory(params: MessageHistoryParams): Outcome<unknown[], RequestFailure>;
  setIsReadAll(): Outcome<unknown[], RequestFailure>;
  /** Without ids, all unread messages; none when there is nothing to tell the server. */
  setIsReadAllByIds(ids?: string[]): Outcome<unknown[], RequestFailure> | undefined;
  /** Stops asking by itself. */
  dispose(): void;
  /** Ends the manager's work when another user's takes its place. */
  release(): void;
}
