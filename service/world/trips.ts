import { DAY, HOUR } from '../seconds';
import { sum } from '../sum';
import { type Incident, isWeekend, type Journey, journeys } from './driving';
import { isPrivateAt } from './events';
import type { Vehicle } from './World';

/** What a driver has said about a trip. */
interface TripNotes {
  comment?: string;
  isBusiness?: boolean;
  isHidden?: boolean;
}

declare module './World' {
  interface Vehicle {
    /** By the trips' ids. */
    tripNotes?: Record<number, TripNotes>;
  }
}

/** A journey that has ended, with its score. */
export interface Trip extends Journey {
  id: number;
  comment: string;
  isBusiness: boolean;
  /** From 0 up to 100, for a trip on which nothing happened. */
  score: number;
  /** km/h. */
  maxSpeed: number;
  /** Seconds in which the vehicle stood. */
  idling: number;
  /** Metres that the unit had counted before. */
  odometer: number;
}

/** What a level of an incident costs, on a trip of one kilometre. */
const COST = 55;

/** The trips that a vehicle's driver can see, the newest first. The time is in seconds. */
export function tripsOf(vehicle: Vehicle, now: number): Trip[] {
  const { motion, profileId, tripNotes = {} } = vehicle;
  const trips: Trip[] = [];
  let odometer = 0;
  for (const [index, journey] of journeys(motion, 0, now).entries()) {
    const id = profileId * 100_000 + index;
    const { isHidden, ...notes } = tripNotes[id] ?? {};
    const { start, end, metres, legs, incidents } = journey;
    if (end <= now && !isHidden && !isPrivateAt(vehicle, start) && !isPrivateAt(vehicle, end)) {
      trips.unshift({
        ...journey,
        id,
        comment: '',
        isBusiness: isWorktime(start),
        score: rate(incidents, metres),
        maxSpeed: Math.max(...legs.map(({ speed }) => speed)),
        idling: sum(legs, ({ speed, seconds }) => (speed ? 0 : seconds)),
        odometer,
        ...notes,
      });
    }
    odometer += metres;
  }
  return trips;
}

export function rate(incidents: Incident[], metres: number): number {
  const levels = sum(incidents, ({ level }) => level);
  return Math.max(Math.round(100 - (COST * levels * 1000) / metres), 0);
}

/** The score of several trips, of which a long one counts more than a short one; 0 without trips. */
export function rateAll(trips: Trip[]): number {
  const metres = sum(trips, (trip) => trip.metres);
  return metres && Math.round(sum(trips, (trip) => trip.score * trip.metres) / metres);
}

const hourOf = (time: number) => (time % DAY) / HOUR;

export const isDaytime = (time: number): boolean => hourOf(time) >= 6 && hourOf(time) < 20;

export const isWorktime = (time: number): boolean =>
  !isWeekend(time) && hourOf(time) >= 8 && hourOf(time) < 18;
