import { DAY, HOUR } from '../seconds';
import { anyCorner, type Block, between, chance, findWay, limitOf, type Place, speedOf } from './town';

/**
 * How a vehicle spends its time. One with a seed has driven every day for months, to places of its own; it is on
 * the road without an end since `live`, or parked since `parked`. Any other has always stood in one place.
 */
export type Motion =
  { seed: number; live: number } | { seed: number; parked: number } | (Place & { since: number });

/** The numbers that the routes service gives to what a vehicle is doing. */
export const FixState = {
  MOVEMENT: 0,
  STOP_BEGIN: 1,
  STOP: 2,
  STOP_END: 3,
  PARKING_BEGIN: 4,
  PARKING: 5,
} as const;

/** One position that a unit has sent. */
export interface Fix extends Place {
  /** Unix time, in seconds. */
  time: number;
  /** km/h. */
  speed: number;
  /** The heading in degrees, clockwise from north. */
  angle: number;
  satellites: number;
  state: (typeof FixState)[keyof typeof FixState];
}

/** Something about the driving that counts against its score. */
export interface Incident extends Place {
  time: number;
  kind: 'acceleration' | 'braking' | 'corner' | 'speed';
  /** 1 slight, 2 clear, 3 severe. */
  level: 1 | 2 | 3;
  /** km/h, as the limit is. */
  speed: number;
  limit: number;
}

/** One drive from a place to another, with its times in seconds. */
export interface Journey {
  start: number;
  end: number;
  metres: number;
  from: Place;
  to: Place;
  incidents: Incident[];
  legs: Leg[];
}

/** A part of a journey with one speed; 0 at the lights. */
interface Leg {
  start: number;
  seconds: number;
  block: Block;
  speed: number;
}

/** Seconds between two fixes. */
const DRIVING_STEP = 5;
export const PARKED_STEP = 300;

/** For how many days before the service started journeys are known. */
const DAYS = 183;

/** When a usual day's drives begin, in hours; weekends have the last two. */
const DRIVES = [7.6, 12.2, 17.4, 19.5];

/** A vehicle that is on the road without an end waits so long between two of its places. */
const PAUSE = 20;

const known = new WeakMap<Motion, Journey[]>();

/** The journeys of a vehicle that touch the time from `from` to `to`, the oldest first. */
export function journeys(motion: Motion, from: number, to: number): Journey[] {
  if (!('seed' in motion)) return [];
  let all = known.get(motion);
  if (!all) {
    all = pastJourneys(motion.seed, 'live' in motion ? motion.live : motion.parked);
    known.set(motion, all);
  }
  if ('live' in motion) {
    for (let last = all.at(-1)!; last.end < to; last = all.at(-1)!) {
      const start = last.start < motion.live ? motion.live : last.end + PAUSE;
      let goal = last.to;
      for (let attempt = start; goal === last.to; attempt++) goal = anyCorner(motion.seed, attempt);
      all.push(drive(last.to, goal, start, motion.seed));
    }
  }
  return all.filter((journey) => journey.end >= from && journey.start <= to);
}

/** The first day of 1970 was a Thursday. */
export const isWeekend = (time: number): boolean => [2, 3].includes(Math.floor(time / DAY) % 7);

/** The drives of the last half year, which all end before a time. */
function pastJourneys(seed: number, until: number): Journey[] {
  const home = anyCorner(seed, 1);
  const work = anyCorner(seed, 2);
  const found: Journey[] = [];
  const today = Math.floor(until / DAY);
  let place = home;
  for (let day = today - DAYS; day <= today; day++) {
    for (const [index, hour] of DRIVES.entries()) {
      if (isWeekend(day * DAY) && index < 2) continue;
      const start = Math.round(day * DAY + (hour - 1 + chance(seed, day, index)) * HOUR);
      const errand = anyCorner(seed, 3 + Math.floor(chance(seed, day, index, 1) * 12));
      const goals = [work, errand, home, place === home ? errand : home];
      const goal = goals[index];
      if (goal === place) continue;
      const journey = drive(place, goal, start, seed);
      if (journey.end > until - HOUR / 4) return found;
      found.push(journey);
      place = goal;
    }
  }
  return found;
}

/** Drives from corner to corner, and waits at some lights. */
function drive(from: Place, to: Place, start: number, seed: number): Journey {
  const legs: Leg[] = [];
  const incidents: Incident[] = [];
  let [time, metres] = [start, 0];
  let before: Block | undefined;
  for (const block of findWay(from, to)) {
    const luck = chance(seed, time);
    const isTurn = before && before.street !== block.street;
    if (isTurn && luck < 0.4) {
      const seconds = 10 + Math.round(luck * 50);
      legs.push({ start: time, seconds, block: before!, speed: 0 });
      time += seconds;
    }
    const kind = chooseIncident(chance(seed, time, 2), Boolean(isTurn), block.street.isMain);
    const level = ([1, 1, 1, 2, 2, 3] as const)[Math.floor(chance(seed, time, 3) * 6)];
    const limit = limitOf(block.street);
    const mood = chance(seed, time, 1);
    const speed = Math.round(
      kind === 'speed' ? limit + 10 * (level - mood / 2) : speedOf(block.street) * (0.85 + 0.3 * mood),
    );
    const seconds = block.metres / (speed / 3.6);
    if (kind) {
      const place = between(block.from, block.to, 0.1);
      incidents.push({ ...place, time: Math.round(time + seconds / 10), kind, level, speed, limit });
    }
    legs.push({ start: time, seconds, block, speed });
    time += seconds;
    metres += block.metres;
    before = block;
  }
  return { start, end: Math.ceil(time), metres: Math.round(metres), from, to, incidents, legs };
}

function chooseIncident(luck: number, isTurn: boolean, isMain: boolean): Incident['kind'] | undefined {
  if (isTurn) return luck < 0.1 ? 'corner' : luck < 0.16 ? 'acceleration' : undefined;
  if (isMain && luck < 0.03) return 'speed';
  return luck > 0.98 ? 'braking' : undefined;
}

/** The fixes of a vehicle from one time to another, both in seconds and included. */
export function fixes(motion: Motion, from: number, to: number): Fix[] {
  const found: Fix[] = [];
  const drives = journeys(motion, from - DAYS * DAY, to);
  let index = Math.max(
    drives.findLastIndex(({ start }) => start <= from),
    0,
  );
  const first = Math.ceil(from / DRIVING_STEP) * DRIVING_STEP;
  for (let time = first; time <= to; time += DRIVING_STEP) {
    while (drives[index + 1] && drives[index + 1].start <= time) index++;
    const journey = drives[index];
    if (journey && time >= journey.start && time <= journey.end) found.push(drivingFix(time, journey));
    else if (time % PARKED_STEP === 0) {
      const parked = journey && time > journey.end ? { ...journey.to, since: journey.end } : standing(motion);
      if (parked && time >= parked.since) found.push(parkedFix(time, parked));
    }
  }
  return found;
}

/** Where a vehicle is now. */
export function latestFix(motion: Motion, now: number): Fix | undefined {
  return fixes(motion, now - PARKED_STEP, now).at(-1);
}

const standing = (motion: Motion) => ('since' in motion ? motion : undefined);

function parkedFix(time: number, { lat, lng, since }: Place & { since: number }): Fix {
  const state = time - PARKED_STEP < since ? FixState.PARKING_BEGIN : FixState.PARKING;
  return { time, lat, lng, speed: 0, angle: 0, satellites: 9, state };
}

function drivingFix(time: number, journey: Journey): Fix {
  const leg = legAt(journey, time);
  const { from, to, angle } = leg.block;
  const place = between(from, to, leg.speed ? Math.min((time - leg.start) / leg.seconds, 1) : 1);
  return { time, ...place, speed: leg.speed, angle, satellites: 11, state: stateOf(journey, time) };
}

function stateOf(journey: Journey, time: number): Fix['state'] {
  if (legAt(journey, time).speed) return FixState.MOVEMENT;
  if (legAt(journey, time - DRIVING_STEP).speed) return FixState.STOP_BEGIN;
  return legAt(journey, time + DRIVING_STEP).speed ? FixState.STOP_END : FixState.STOP;
}

const legAt = ({ legs }: Journey, time: number): Leg =>
  legs.findLast(({ start }) => start <= time) ?? legs[0];
