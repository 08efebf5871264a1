import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Images } from '#core/resources/Images';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import { EventLog, type EventLogEntry } from './EventLog';
import type { IEventLog } from './IEventLog';
import type { IEventLogManager } from './IEventLogManager';

interface EventsReply {
  events?: { event?: Listed<EventLogEntry> };
}

/** What happened to the user's trackers, as far as it was asked for. */
export class EventLogManager extends OwnedManager implements IEventLogManager {
  static {
    Classes.createClass(EventLogManager, 'core.trackers.log.EventLogManager');
  }

  private readonly m_eventLogs = new HashTableCollection<IEventLog[]>();

  getCollection(): IHashTableCollection<IEventLog[]> {
    return this.m_eventLogs;
  }

  load(tracker: ITracker, datestart: number, dateend: number): Outcome<[IEventLog[]], RequestFailure> {
    const imei = tracker.getImei();
    const fields = { imei, datestart, dateend };
    return this.askService<EventsReply>(urls.EVENTS_LOG_URL, fields).then(({ events }) => {
      const newestFirst: IEventLog[] = toList(events?.event)
        .map(makeEvent)
        .sort((a, b) => (b.getTime() || 0) - (a.getTime() || 0));
      this.m_eventLogs.addItem(imei, newestFirst);
      return newestFirst;
    });
  }
}

function makeEvent(entry: EventLogEntry): EventLog {
  const event = new EventLog();
  event.loadFromData(entry);
  if (entry.codename) event.setCodeNameIcons(Images.get(`Event${entry.codename}`) ?? undefined);
  event.setTypeIcons(Images.get(`EventType${entry.eventtypeid}`, 'EventTypeDefault') ?? undefined);
  return event;
}
