import type { NotifyFields } from './INotify';

/** A rule in which nothing is said yet. */
export const EMPTY_RULE: NotifyFields = {
  id: '',
  type: null,
  subType: 0,
  value: null,
  sensor: null,
  startTime: null,
  finishTime: null,
  days: null,
  trackersImei: [],
  emailEnabled: false,
  emailValue: '',
  smsEnabled: false,
  smsValue: '',
  message: '',
  pushEnabled: false,
  crmEnabled: false,
  duration: 0,
};
