import { LS_States } from '#core/devices/pod/LS_States';

/** What a log storage does, in the words of the screens. */
export const PHONE_ACTIVITIES = {
  NONE: 'NONE',
  INITIALIZING: 'INITIALIZING',
  SENDING: 'SENDING',
  IDLING: 'IDLING',
} as const;

export type PHONE_ACTIVITIES = (typeof PHONE_ACTIVITIES)[keyof typeof PHONE_ACTIVITIES];

export const toPhoneActivity = (state: LS_States): PHONE_ACTIVITIES =>
  state === LS_States.PREPARE_SENDING ? PHONE_ACTIVITIES.SENDING : state;
