import { Classes } from '#core/system/Classes';
import type { AccessLogEntry, IAccessLog } from './IAccessLog';

/** One sign-in to the account. */
export class AccessLog implements IAccessLog {
  static {
    Classes.createClass(AccessLog, 'core.access.AccessLog');
  }

  private m_entry: AccessLogEntry = { accesslogid: '' };

  getAccessLogId(): string | number {
    return this.m_entry.accesslogid;
  }

  getUserId(): string | number | undefined {
    return this.m_entry.userid;
  }

  getSessionStartTime(): number | undefined {
    return this.m_entry.sessionstarttime;
  }

  getSessionEndTime(): number | undefined {
    return this.m_entry.sessionendtime;
  }

  getApplicationName(): string | undefined {
    return this.m_entry.applicationname;
  }

  getIpAddress(): string | undefined {
    return this.m_entry.ipaddress;
  }

  getAdminaccess(): string | boolean | undefined {
    return this.m_entry.adminaccess;
  }

  loadFromData(entry: AccessLogEntry): void {
    this.m_entry = entry;
  }
}
