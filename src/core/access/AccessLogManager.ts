import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { PageLoads } from '#core/net/PageLoads';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import type { ITracker } from '#core/trackers/ITracker';
import { OwnedManager } from '#core/user/OwnedManager';
import { beginOfDay, monthsAgo } from '#core/utils/calendar';
import { type Listed, toList } from '#core/utils/toList';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { AccessLog } from './AccessLog';
import type { AccessLogEntry, IAccessLog } from './IAccessLog';
import type { IAccessLogManager } from './IAccessLogManager';

const LIMIT = 10_000;

interface AccessLogReply {
  accesslogs?: Listed<AccessLogEntry>;
}

/** Who signed in to the account in the last year. */
export class AccessLogManager extends OwnedManager implements IAccessLogManager {
  static {
    Classes.createClass(AccessLogManager, 'core.access.AccessLogManager');
  }

  /** By the IMEI of the tracker that was selected. */
  private readonly m_accessLogs = new HashTable<IHashTableCollection<IAccessLog>>();
  private readonly m_pages = new PageLoads();

  getAccessLog(tracker: ITracker | null): IHashTableCollection<IAccessLog> {
    return getOrAdd(this.m_accessLogs, tracker?.getImei() ?? '', () => new HashTableCollection());
  }

  load(limit?: number, offset?: number, append = false, clear = false): Outcome<[], RequestFailure> {
    const log = this.getAccessLog(appDomain.app.getTracker());
    const fields = {
      ...getLastYear(),
      limit: limit || LIMIT,
      offset: clear ? 0 : (offset ?? log.getLength()),
    };
    const request = () => this.askService<AccessLogReply>(urls.ACCESS_LOG_URL, fields, { dataType: 'json' });
    return this.m_pages.load(!append, request, ({ accesslogs }) => {
      if (!accesslogs) return;
      updateRecords(log, toList(accesslogs), {
        getKey: ({ accesslogid }) => accesslogid,
        make: () => new AccessLog(),
        append,
      });
    });
  }
}

/** From the first minute of this day a year ago until now, to the nearest second. */
const getLastYear = () => ({
  starttime: toSeconds(beginOfDay(monthsAgo(12))),
  endtime: Math.round(now() / 1000),
});
