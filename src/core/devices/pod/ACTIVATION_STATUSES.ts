/** How far a tracker is on its way from the factory into a vehicle. */
export const ACTIVATION_STATUSES = {
  PREACTIVATION: 0,
  MAINTENANCE: 1,
  REPAIR: 2,
  TRANSPORT: 3,
  ACTIVE: 4,
} as const;

export type ACTIVATION_STATUSES = (typeof ACTIVATION_STATUSES)[keyof typeof ACTIVATION_STATUSES];
