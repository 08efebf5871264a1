/** What the message manager tells its listeners. */
export const MessageEvents = {
  UNREAD_MESSAGES_LOADED: 'UNREAD_MESSAGES_LOADED',
  /** Its data are the messages that were not there before. */
  NEW_UNREAD_MESSAGES: 'NEW_UNREAD_MESSAGES',
  /** Its data is the message. */
  MESSAGE_IS_READ: 'MESSAGE_IS_READ',
  ALL_MESSAGE_IS_READ: 'ALL_MESSAGE_IS_READ',
  /** Its data is the count. */
  UNREAD_COUNT_UPDATED: 'UNREAD_COUNT_UPDATED',
} as const;
