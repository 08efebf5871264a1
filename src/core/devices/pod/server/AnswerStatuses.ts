/** What became of a frame that the service wanted to reach a tracker. */
export const AnswerStatuses = {
  /** It is not sent yet. */
  NONE: 'NONE',
  /** The tracker has answered it, */
  COMMAND: 'COMMAND',
  /** has refused it, */
  ERROR: 'ERROR',
  /** or has said nothing. */
  TIMEOUT: 'TIMEOUT',
} as const;

export type AnswerStatuses = (typeof AnswerStatuses)[keyof typeof AnswerStatuses];
