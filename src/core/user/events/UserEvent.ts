import type { AccountInfoReply } from '#core/user/AccountInfoReply';

/** What the user tells his listeners. */
export const UserEvent = {
  AUTHORIZED: 'AUTHORIZED',
  AUTHORIZATION_FAILED: 'AUTHORIZATION_FAILED',
  BALANCE_UPDATED: 'BALANCE_UPDATED',
  /** Its data is an `AccountUpdate`. */
  UPDATED: 'UPDATED',
  /** Follows it when all managers have heard: whoever shows something listens to this. */
  MANAGERS_UPDATED: 'MANAGERS_UPDATED',
  UPDATE_FAILED: 'UPDATE_FAILED',
  SESSION_FAILED: 'SESSION_FAILED',
} as const;

/** The account's data as they were loaded. */
export interface AccountUpdate {
  data: AccountInfoReply;
}
