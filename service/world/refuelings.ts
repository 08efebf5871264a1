import { DAY, HOUR } from '../seconds';
import { latestFix } from './driving';
import { chance, type Place } from './town';
import { findByRegCode, type World } from './World';

declare module './World' {
  interface World {
    /** The oldest first. */
    refuelings: Refueling[];
  }
}

export interface Refueling {
  id: number;
  /** Of the vehicle. */
  contractId: number;
  /** Unix time, in seconds. */
  time: number;
  fuel: string;
  /** In litres. */
  amount: number;
  /** Of one litre. */
  price: number;
  description: string;
  place?: Place;
  address: string;
}

/** Who is refuelled, with what, and how many days one tank lasts. */
const HABITS: [regCode: string, fuel: string, days: number][] = [
  ['HH AB 214', 'Super E10', 13],
  ['HH AB 908', 'Diesel', 26],
];

export function begin(world: World, now: number): void {
  const seconds = Math.floor(now / 1000);
  const refuelings = HABITS.flatMap(([regCode, fuel, days]) => {
    const vehicle = findByRegCode(world, regCode);
    return Array.from({ length: Math.floor(350 / days) }, (_, index) => {
      const time = seconds - Math.round((1 + 4 * chance(days, index, 1)) * HOUR) - index * days * DAY;
      const luck = chance(days, index);
      return {
        id: 0,
        contractId: vehicle.profileId,
        time,
        fuel,
        amount: Math.round(300 + luck * 200) / 10,
        price: Math.round(1650 + luck * 150) / 1000,
        description: '',
        place: latestFix(vehicle.motion, time),
        address: '',
      };
    });
  });
  world.refuelings = refuelings
    .sort((a, b) => a.time - b.time)
    .map((refueling, index) => ({ ...refueling, id: 8201 + index }));
}
