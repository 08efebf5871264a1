const statuses = {
  NO_DATA: 0,
  MONITORING_BLOCKED: 1,
  MONITORING_DISABLED: 2,
  SLEEP: 3,
  NO_DATA_LONG_TIME: 4,
  SIGNAL_POOR: 5,
  SIGNAL_BAD: 6,
  SIGNAL_NORMAL: 7,
  SIGNAL_GOOD: 8,
  SIGNAL_EXCELLENT: 9,
} as const;

/** How good and how fresh a tracker's position data are, and the bounds that decide it. */
export const TrackerDataStatus = {
  ...statuses,
  /** Numbers of satellites. */
  SIGNAL_NUM_SATS_BAD: 3,
  SIGNAL_NUM_SATS_NORMAL: 5,
  SIGNAL_NUM_SATS_GOOD: 7,
  /** Ages of the last position in milliseconds. */
  NO_DATA_LONG_TIME_TIMEOUT: 36 * 60 * 60 * 1000,
  SLEEP_TIMEOUT: 10 * 60 * 1000,
} as const;

export type TrackerDataStatus = (typeof statuses)[keyof typeof statuses];
