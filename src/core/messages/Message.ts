import { type Outcome, resolved } from '#core/base/Deferred';
import { readPlace } from '#core/geo/readPlace';
import type { GeoPoint } from '#core/math/GeoPoint';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { IMessage, MessageEntry } from './IMessage';
import type { IMessageManager } from './IMessageManager';
import { MessageEvents } from './MessageEvents';

/** What the service has to say about a tracker. That it was read, its manager tells. */
export class Message implements IMessage {
  static {
    Classes.createClass(Message, 'core.messages.Message');
  }

  private m_id = '';
  private m_date = new Date(0);
  private m_title = '';
  private m_text = '';
  private m_priority = 0;
  private m_isRead = false;
  private m_eventType?: string;
  private m_eventCodeName?: string;
  private m_geoPos?: GeoPoint;

  constructor(
    private readonly m_imei: string | undefined,
    private readonly m_messageManager: IMessageManager,
  ) {}

  getId(): string {
    return this.m_id;
  }

  getImei(): string | undefined {
    return this.m_imei;
  }

  getDate(): Date {
    return this.m_date;
  }

  getTitle(): string {
    return this.m_title;
  }

  getText(): string {
    return this.m_text;
  }

  getPriority(): number {
    return this.m_priority;
  }

  getIsRead(): boolean {
    return this.m_isRead;
  }

  setIsRead(noWaitServer = false): Outcome<[], RequestFailure> | undefined {
    if (this.m_isRead) return noWaitServer ? undefined : resolved();
    const request = this.doSetIsRead();
    if (!noWaitServer) return request.then(() => this.__setIsRead());
    this.__setIsRead();
    return resolved();
  }

  /** It counts as read; the server knows already, or is told by the caller. */
  __setIsRead(): void {
    if (this.m_isRead) return;
    this.m_isRead = true;
    this.m_messageManager.trigger(MessageEvents.MESSAGE_IS_READ, this);
  }

  getEventType(): string | undefined {
    return this.m_eventType;
  }

  getEventCodeName(): string | undefined {
    return this.m_eventCodeName;
  }

  getGeoPos(): GeoPoint | undefined {
    return this.m_geoPos;
  }

  loadFromData({ id, time, title, text, priority, isread, info }: MessageEntry): void {
    this.m_id = id ?? '';
    this.m_date = new Date(Number.parseInt(time, 10) * 1000);
    this.m_title = decode(title);
    this.m_text = decode(text);
    this.m_priority = Number.parseInt(priority ?? '', 10) || 0;
    this.m_isRead = isread === 'True';
    this.m_eventType = info?.eventtype;
    this.m_eventCodeName = info?.eventcodename;
    this.m_geoPos = readPlace(info?.coordinates?.lng, info?.coordinates?.lat);
  }

  private doSetIsRead(): Outcome<unknown[], RequestFailure> {
    return askInSession(urls.MESSAGE_READ_URL, { notificationid: this.m_id, imei: this.m_imei });
  }
}

/** The service packs the signs of its markup once more. */
const decode = (text = ''): string =>
  text.replaceAll('&gt;', '>').replaceAll('&lt;', '<').replaceAll('&frasl;', '/');
