import type { RateEntry } from '#core/rates/IRate';
import type { TrackerEntry } from '#core/trackers/ITracker';
import type { Listed } from '#core/utils/toList';

/** The customer in the account's data. */
export interface UserEntry {
  id: string | number;
  login?: string;
  firstname?: string;
  midname?: string;
  lastname?: string;
  email?: string;
  homephone?: string;
  workphone?: string;
  smsphone?: string;
  company?: string;
  contractid?: { id?: string | number };
  balance?: string | number;
  accountid?: string | number;
  /** "True" or "False", as `policyaccepted` is. */
  caronlyprofiling?: string;
  policyaccepted?: string;
  rate?: RateEntry;
}

/** The account's data: the customer and his trackers, each with his tariff. */
export interface AccountInfoReply {
  user?: UserEntry;
  trackers?: Listed<TrackerEntry>;
}
