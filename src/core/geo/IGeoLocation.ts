import type { Outcome } from '#core/base/Deferred';
import type { IGeoLocationPoint } from './IGeoLocationPoint';

export type PositionListener = (point: IGeoLocationPoint) => void;
export type PositionErrorListener = (error: GeolocationPositionError) => void;

/** Where the phone is, once or again and again. */
export interface IGeoLocation {
  getCurrentPosition(options?: PositionOptions): Outcome<[IGeoLocationPoint], [GeolocationPositionError]>;
  /** The phone's position is watched as long as someone listens. */
  addCBWatchPosition(success: PositionListener, fail?: PositionErrorListener): void;
  removeCBWatchPosition(success: PositionListener, fail?: PositionErrorListener): void;
  release(): void;
}
