/** What the service is told of a crash. */
export interface CrashInfo {
  sessionId?: string;
  locale?: string;
  /** The contract of the vehicle. */
  contractid?: string | number;
  longitude?: string | number;
  latitude?: string | number;
  address?: string;
  description?: string;
  /** Unix time, in whole seconds. */
  eventdate?: number;
  /** Names the crash that is described anew. */
  crashlogid?: string | number;
}
