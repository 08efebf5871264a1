export const AOAccelerometerSensorStates = {
  /** Switched off. */
  NONE: 'NONE',
  /** It waits for hard braking, to learn where the front is. */
  PREPARING: 'PREPARING',
  READY: 'READY',
} as const;

export type AOAccelerometerSensorState = keyof typeof AOAccelerometerSensorStates;
