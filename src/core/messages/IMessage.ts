import type { Outcome } from '#core/base/Deferred';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { RequestFailure } from '#core/net/RequestFailure';

/** A message in the server's list. */
export interface MessageEntry {
  id?: string;
  /** In seconds since 1970. */
  time: string;
  title?: string;
  text?: string;
  priority?: string;
  /** "True" or "False". */
  isread?: string;
  /** The event that the message reports. */
  info?: {
    eventtype?: string;
    eventcodename?: string;
    coordinates?: { lng?: string; lat?: string };
  };
}

/** What the service has to say about a tracker. */
export interface IMessage {
  getId(): string;
  getImei(): string | undefined;
  getDate(): Date;
  getTitle(): string;
  getText(): string;
  getPriority(): number;
  getIsRead(): boolean;
  /** Tells the server that the user has read it; with `noWaitServer` it counts as read at once. */
  setIsRead(noWaitServer?: boolean): Outcome<[], RequestFailure> | undefined;
  getEventType(): string | undefined;
  getEventCodeName(): string | undefined;
  getGeoPos(): GeoPoint | undefined;
  loadFromData(entry: MessageEntry): void;
}
