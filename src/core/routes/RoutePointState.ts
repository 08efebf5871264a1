const states = {
  MOVEMENT: 0,
  STOP_BEGIN: 1,
  STOP: 2,
  STOP_END: 3,
  PARKING_BEGIN: 4,
  PARKING: 5,
  PARKING_END: 6,
} as const;

/** What the vehicle does at a point of its route, and how an alarm stands there. */
export const RoutePointState = {
  ...states,
  ALARM_NONE: 0,
  ALARM_BEGIN: 1,
  ALARM: 2,
  ALARM_END: 3,

  stateIsStopOrParking(state: number | string): boolean {
    const number = Number(state);
    return number >= states.STOP_BEGIN && number <= states.PARKING_END;
  },
} as const;

export type RoutePointState = (typeof states)[keyof typeof states];
