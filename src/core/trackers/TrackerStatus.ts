/** How a tracker is, all in all. */
export const TrackerStatus = {
  NO_DATA: 0,
  OK: 1,
  SLEEP: 2,
  NO_DATA_LONG_TIME: 3,
  POOR_SIGNAL: 4,
  /** The tariff does not allow to watch it. */
  MONITORING_BLOCKED: 5,
  /** No screen watches it. */
  MONITORING_DISABLED: 6,
} as const;

export type TrackerStatus = (typeof TrackerStatus)[keyof typeof TrackerStatus];
