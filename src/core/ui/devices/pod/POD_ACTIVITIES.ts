import type { R7C_Statuses } from '#core/devices/pod/R7C_Statuses';

/** What goes on with a tracker, in the words of the engineer's panels. */
export const POD_ACTIVITIES = {
  NONE: 'NONE',
  STARTING: 'STARTING',
  IDLING: 'IDLING',
  LOG_INFO: 'LOG_INFO',
  DOWNLOADING_LOG: 'DOWNLOADING_LOG',
  BUSY: 'BUSY',
  FINISHING: 'FINISHING',
} as const;

export type POD_ACTIVITIES = (typeof POD_ACTIVITIES)[keyof typeof POD_ACTIVITIES];

export const ACTIVITY_OF_STATUS: Record<R7C_Statuses, POD_ACTIVITIES> = {
  STOPPED: POD_ACTIVITIES.NONE,
  STOPPING: POD_ACTIVITIES.FINISHING,
  STARTING: POD_ACTIVITIES.STARTING,
  READY: POD_ACTIVITIES.IDLING,
  BUSY: POD_ACTIVITIES.BUSY,
};
