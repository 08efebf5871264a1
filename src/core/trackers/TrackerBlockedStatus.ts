/** Who has blocked a tracker, one bit each. */
export const TrackerBlockedStatus = {
  NONE: 0x0,
  USER: 0x1,
  BILLING: 0x2,
  ADMIN: 0x4,
} as const;
