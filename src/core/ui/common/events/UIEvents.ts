import { appDomain } from '#core/system/appDomain';

declare module '#core/system/appDomain' {
  interface AppDomain {
    UIEvents: typeof UIEvents;
  }
}

/** The events that controls fire on their elements, and the UI manager on itself. */
export const UIEvents = {
  DO_RESIZE: 'DO_RESIZE',
  OK: 'OK',
  CANCEL: 'CANCEL',
  FAIL: 'FAIL',
  PARENT_VISIBLE_CHANGED: 'PARENT_VISIBLE_CHANGED',
  DONE: 'DONE',
  BEGIN_REQUEST: 'BEGIN_REQUEST',
  END_REQUEST: 'END_REQUEST',
  BEGIN_AUTHORIZATION: 'BEGIN_AUTHORIZATION',
  END_AUTHORIZATION: 'END_AUTHORIZATION',
  BEGIN_USER_LOAD: 'BEGIN_USER_LOAD',
  END_USER_LOAD: 'END_USER_LOAD',
  BEGIN_RATE_SWITCHING: 'BEGIN_RATE_SWITCHING',
  END_RATE_SWITCHING: 'END_RATE_SWITCHING',
  NEW_PIN_ENTERED: 'NEW_PIN_ENTERED',
  PIN_ENTERED: 'PIN_ENTERED',
  DATE_CHANGED: 'DATE_CHANGED',
  DATE_TIME_CHANGED: 'DATE_TIME_CHANGED',
  TIME_CHANGED: 'TIME_CHANGED',
  DAY_CHANGED: 'DAY_CHANGED',
  DAY_TIME_CHANGED: 'DAY_TIME_CHANGED',
  MONTH_CHANGED: 'MONTH_CHANGED',
} as const;

appDomain.UIEvents = UIEvents;
appDomain.createNamespace('core.ui.events').UIEvents = UIEvents;
