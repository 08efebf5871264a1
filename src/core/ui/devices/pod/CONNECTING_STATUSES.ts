/** The steps to a link with a tracker that is being activated. Their names are the keys of their texts. */
export const CONNECTING_STATUSES = {
  NOT_CONNECTED: 'NOT_CONNECTED',
  SETTING_PARAMS: 'SETTING_PARAMS',
  BLUETOOTH_CHECK: 'BLUETOOTH_CHECK',
  SELECTING_DEVICE: 'SELECTING_DEVICE',
  CONNECTING: 'CONNECTING',
  CONNECTED: 'CONNECTED',
} as const;

export type CONNECTING_STATUSES = (typeof CONNECTING_STATUSES)[keyof typeof CONNECTING_STATUSES];
