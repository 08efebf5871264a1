/** What the phone feels along its own axes, gravity included, in m/s²: lying on its back it reads 9.81 on z. */
export interface AccelerationReading {
  x: number;
  y: number;
  z: number;
  /** Milliseconds since 1970, as in every reading. */
  timestamp: number;
}

/** Where the phone's top points, in degrees clockwise from north. */
export interface HeadingReading {
  magneticHeading: number;
  /** A browser knows only the magnetic north, which stands here as well. */
  trueHeading: number;
  /** In degrees; 0 where the phone doesn't tell it. */
  headingAccuracy: number;
  timestamp: number;
}

/** How the phone is turned, in degrees: by the compass, from front to back, and from left to right. */
export interface OrientationReading {
  alpha: number;
  beta: number;
  gamma: number;
  timestamp?: number;
}

/** Why a sensor gives no readings: its user has not allowed it, or the phone has none. */
export type MotionFailure = 'refused' | 'missing';

type Listener<Reading> = (reading: Reading) => void;
type FailureListener = (reason: MotionFailure) => void;

/** Where the readings come from. Each watch answers how to end it, and has ended when it tells of a failure. */
export interface MotionSource {
  /** Periods are in milliseconds. */
  watchAcceleration(period: number, tell: Listener<AccelerationReading>, fail: FailureListener): () => void;
  watchHeading(period: number, tell: Listener<HeadingReading>, fail: FailureListener): () => void;
  watchOrientation(tell: Listener<OrientationReading>, fail: FailureListener): () => void;
}
