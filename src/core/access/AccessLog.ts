import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';
import type { AccessLogEntry, IAccessLog } from './IAccessLog';

const EMPTY: AccessLogEntry = { accesslogid: '' };

const GETTERS = {
  getAccessLogId: 'accesslogid',
  getUserId: 'userid',
  getSessionStartTime: 'sessionstarttime',
  getSessionEndTime: 'sessionendtime',
  getApplicationName: 'applicationname',
  getIpAddress: 'ipaddress',
  getAdminaccess: 'adminaccess',
} as const;

/** One sign-in to the account. */
export class AccessLog extends withGetters(EMPTY, GETTERS) implements IAccessLog {
  static {
    Classes.createClass(AccessLog, 'core.access.AccessLog');
  }

  loadFromData(entry: AccessLogEntry): void {
    this.m_entry = entry;
  }
}
