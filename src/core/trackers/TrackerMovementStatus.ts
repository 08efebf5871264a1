/** What a tracker's vehicle is doing. */
export const TrackerMovementStatus = {
  NO_DATA: 0,
  MONITORING_BLOCKED: 1,
  MOVEMENT: 2,
  STOP: 3,
  PARKING: 4,
  MONITORING_DISABLED: 5,
} as const;

export type TrackerMovementStatus = (typeof TrackerMovementStatus)[keyof typeof TrackerMovementStatus];
