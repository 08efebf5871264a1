import type { Day } from '#core/utils/DayUtils';
import type { Listed } from '#core/utils/toList';
import type { Fields } from '#core/utils/WithFields';
import type { INotifyEditor } from './INotifyEditor';
import type { INotifyManager } from './INotifyManager';

/** All that a user can say in a rule. */
export interface NotifyFields {
  /** Empty as long as the server doesn't know the rule. */
  id: string;
  /** One of `NotifyTypes`, as `subType` is; null when nothing is chosen yet. */
  type: number | null;
  subType: number;
  /** The speed in km/h, or the id of the zone or place. */
  value: string | null;
  sensor: string | null;
  /** The hours in which the rule holds, in minutes after midnight. */
  startTime: number | null;
  finishTime: number | null;
  /** The days on which it holds; null for all, at any time. */
  days: readonly Day[] | null;
  trackersImei: readonly string[];
  emailEnabled: boolean;
  /** Addresses with commas between them. */
  emailValue: string;
  smsEnabled: boolean;
  smsValue: string;
  /** What the notice says. */
  message: string;
  pushEnabled: boolean;
  crmEnabled: boolean;
  /** For so many seconds it must last before the notice goes out. */
  duration: number;
}

/** A rule as the server tells of it; numbers come as texts. */
export interface NotifyEntry {
  id: string;
  type: string;
  subtype: string;
  value?: string;
  sensor?: string;
  event_prop?: {
    duration?: string;
    /** Seconds after midnight. */
    time_check?: { start_time: string; finish_time: string };
    day_check?: string;
    notify?: {
      email?: string;
      email_enabled?: string;
      sms?: string;
      sms_enabled?: string;
      push_enabled?: string;
      crm_enabled?: string;
      message?: string;
    };
  };
  tracker?: Listed<{ uid: string }>;
}

/**
 * A rule by which the service tells the user of what happens to his vehicles. It changes by its editor, which alone
 * calls the setters, or when the rules are loaded again.
 */
export interface INotify extends Fields<NotifyFields, '__set'> {
  getManager(): INotifyManager;
  createEditor(): INotifyEditor;
  loadFromData(entry: NotifyEntry): void;
  setFields(fields: Partial<NotifyFields>): void;
}
