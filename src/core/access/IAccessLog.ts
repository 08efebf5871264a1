/** A sign-in in the server's list. */
export interface AccessLogEntry {
  accesslogid: string | number;
  adminaccess?: string | boolean;
  userid?: string | number;
  sessionstarttime?: number;
  sessionendtime?: number;
  applicationname?: string;
  ipaddress?: string;
}

/** One sign-in to the account. Times are in seconds since 1970. */
export interface IAccessLog {
  getAccessLogId(): string | number;
  getUserId(): string | number | undefined;
  getSessionStartTime(): number | undefined;
  getSessionEndTime(): number | undefined;
  getApplicationName(): string | undefined;
  getIpAddress(): string | undefined;
  /** Whether an administrator of the service has signed in. */
  getAdminaccess(): string | boolean | undefined;
  loadFromData(entry: AccessLogEntry): void;
}
