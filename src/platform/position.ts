import { isDriveSimulated, simulatedPosition } from './simulatedDrive';

/** What is read of a fix of the device. */
export interface DeviceFix {
  /** The speed is in m/s; not every phone tells it. */
  coords: Pick<GeolocationCoordinates, 'latitude' | 'longitude' | 'accuracy'> & { speed?: number | null };
  timestamp: number;
}

type FixListener = (fix: DeviceFix) => void;

/** What is asked of the device's own source of its position. */
export interface PositionSource {
  getCurrentPosition(success: FixListener, fail: PositionErrorCallback, options: PositionOptions): void;
  watchPosition(success: FixListener, fail: PositionErrorCallback, options: PositionOptions): number;
  clearWatch(id: number): void;
}

/** Tells where the phone is. Its user is asked for his consent at the first call. */
export const getGeolocation = (): PositionSource =>
  isDriveSimulated() ? simulatedPosition : navigator.geolocation;
