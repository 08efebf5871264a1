/** How far the R7 connector is; it takes commands while it is ready or busy. */
export const R7C_Statuses = {
  STOPPED: 'STOPPED',
  STOPPING: 'STOPPING',
  STARTING: 'STARTING',
  READY: 'READY',
  BUSY: 'BUSY',
} as const;

export type R7C_Statuses = (typeof R7C_Statuses)[keyof typeof R7C_Statuses];
