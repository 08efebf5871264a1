/** The steps by which the service activates a tracker that is linked. Their names are the keys of their texts. */
export const ACTIVATING_STATUSES = {
  NOT_ACTIVATED: 'NOT_ACTIVATED',
  SENDING_ACTIVATION_COMMAND: 'SENDING_ACTIVATION_COMMAND',
  CHECK_ACTIVATION: 'CHECK_ACTIVATION',
  ACTIVATED: 'ACTIVATED',
} as const;

export type ACTIVATING_STATUSES = (typeof ACTIVATING_STATUSES)[keyof typeof ACTIVATING_STATUSES];
