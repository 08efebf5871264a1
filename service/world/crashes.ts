import { DAY } from '../seconds';
import { journeys } from './driving';
import type { Place } from './town';
import { findByRegCode, type Vehicle, type World } from './World';

declare module './World' {
  interface World {
    crashes: Crash[];
  }
}

/** What a tracker took for a crash, or a driver has reported. */
export interface Crash {
  id: number;
  /** Of the vehicle. */
  contractId: number;
  /** Unix time, in seconds. */
  time: number;
  place: Place;
  address: string;
  /** The hardest push in each direction, in g. */
  push: [x: number, y: number, z: number];
  /** km/h. */
  speed: number;
  description: string;
  isConfirmed: boolean;
  isByDriver: boolean;
}

/** Whose vehicles met with something: the days since, the speed, and what the driver has said. */
const CRASHES: [regCode: string, days: number, speed: number, description?: string][] = [
  ['HH AB 214', 61, 12, 'A post in the car park. The left rear door is dented.'],
  ['HH AB 908', 20, 31],
  ['HH AB 214', 3, 24],
];

export function begin(world: World, now: number): void {
  const seconds = Math.floor(now / 1000);
  world.crashes = CRASHES.map(([regCode, days, speed, description = ''], index) => {
    const vehicle = findByRegCode(world, regCode);
    const { time, place } = findDrive(vehicle, seconds - days * DAY);
    return {
      id: 7101 + index,
      contractId: vehicle.profileId,
      time,
      place,
      // The tracker knows the place only.
      address: '',
      push: [-2.4 - index / 2, 0.8, 1.1 + index / 4],
      speed,
      description,
      isConfirmed: Boolean(description),
      isByDriver: false,
    };
  });
}

/** Where and when the vehicle ended the first of its drives after a time. */
function findDrive({ motion }: Vehicle, from: number): { time: number; place: Place } {
  const [drive] = journeys(motion, from, from + 5 * DAY);
  return { time: drive.end, place: drive.to };
}
