import type { World } from './World';

/** A frame that waits at the service until a phone takes it to its tracker. */
interface WaitingFrame {
  id: number;
  /** In hexadecimal. */
  data: string;
}

declare module './World' {
  interface Vehicle {
    /** The secret key of a tracker that is reached over Bluetooth, in hexadecimal. */
    authKey?: string;
    /** The oldest first. */
    waitingFrames?: WaitingFrame[];
  }
}

/** The tracker is asked for its version and for a parameter. */
const FRAMES = ['105501015523060800781003f4290e0a', '105501015523122000110000000200571003dac97250'];

export function begin({ vehicles }: World): void {
  const trackers = Object.values(vehicles).filter(({ unit }) => unit === 'KeltR7');
  for (const [index, vehicle] of trackers.entries()) {
    vehicle.authKey = `${index + 1}`.repeat(32);
    vehicle.waitingFrames = FRAMES.map((data, place) => ({ id: 501 + index * FRAMES.length + place, data }));
  }
}
