/** What a log storage is doing. */
export const LS_States = {
  /** Its directory is not read yet, or can't be. */
  NONE: 'NONE',
  INITIALIZING: 'INITIALIZING',
  /** A file will be sent soon. */
  PREPARE_SENDING: 'PREPARE_SENDING',
  SENDING: 'SENDING',
  /** There is nothing to send. */
  IDLING: 'IDLING',
} as const;

export type LS_States = (typeof LS_States)[keyof typeof LS_States];
