/** How a vehicle spends its time: on the round through the town, or parked since a time in seconds. */
export type Motion = { ahead: number } | { lat: number; lng: number; since: number };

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
export interface Fix {
  /** Unix time, in seconds. */
  time: number;
  lat: number;
  lng: number;
  /** km/h. */
  speed: number;
  /** The heading in degrees, clockwise from north. */
  angle: number;
  satellites: number;
  state: (typeof FixState)[keyof typeof FixState];
}

/** Seconds between two fixes. */
const DRIVING_STEP = 5;
const PARKED_STEP = 300;

const METRES_PER_DEGREE = 111_195;

/** Once around Hamburg's Binnenalster: each corner, the speed on the way to it and the seconds waited there. */
const ROUND = [
  { lat: 53.5556, lng: 9.9893, speed: 34, wait: 0 }, // Gänsemarkt
  { lat: 53.5538, lng: 9.9921, speed: 38, wait: 20 }, // Jungfernstieg, at the lights
  { lat: 53.552, lng: 9.995, speed: 42, wait: 0 }, // Reesendamm
  { lat: 53.5541, lng: 9.9979, speed: 49, wait: 0 }, // Ballindamm
  { lat: 53.5562, lng: 10.0006, speed: 46, wait: 30 }, // Glockengießerwall, at the lights
  { lat: 53.5573, lng: 9.9975, speed: 54, wait: 0 }, // Lombardsbrücke
  { lat: 53.5585, lng: 9.9938, speed: 51, wait: 0 },
  { lat: 53.5571, lng: 9.9917, speed: 44, wait: 0 }, // Neuer Jungfernstieg
];

interface Leg {
  start: number;
  seconds: number;
  from: { lat: number; lng: number };
  to: { lat: number; lng: number };
  speed: number;
  angle: number;
}

const LEGS = timetable();

/** How long the round takes, in seconds. */
export const LAP = LEGS.reduce((sum, leg) => sum + leg.seconds, 0);

/** The fixes of a vehicle from one time to another, both in seconds and included. */
export function fixes(motion: Motion, from: number, to: number): Fix[] {
  const step = 'since' in motion ? PARKED_STEP : DRIVING_STEP;
  const found: Fix[] = [];
  for (let time = Math.ceil(from / step) * step; time <= to; time += step) {
    if (!('since' in motion)) found.push(fixOnRound(time, motion.ahead));
    else if (time >= motion.since) found.push(parkedFix(time, motion));
  }
  return found;
}

function parkedFix(time: number, { lat, lng, since }: Extract<Motion, { since: number }>): Fix {
  const state = time - PARKED_STEP < since ? FixState.PARKING_BEGIN : FixState.PARKING;
  return { time, lat, lng, speed: 0, angle: 0, satellites: 9, state };
}

function fixOnRound(time: number, ahead: number): Fix {
  const leg = legAt(time + ahead);
  const part = (((time + ahead) % LAP) - leg.start) / leg.seconds;
  return {
    time,
    lat: leg.from.lat + (leg.to.lat - leg.from.lat) * part,
    lng: leg.from.lng + (leg.to.lng - leg.from.lng) * part,
    speed: leg.speed,
    angle: leg.angle,
    satellites: 11,
    state: stateOnRound(time + ahead),
  };
}

function stateOnRound(time: number): Fix['state'] {
  if (legAt(time).speed) return FixState.MOVEMENT;
  if (legAt(time - DRIVING_STEP).speed) return FixState.STOP_BEGIN;
  return legAt(time + DRIVING_STEP).speed ? FixState.STOP_END : FixState.STOP;
}

function legAt(time: number): Leg {
  const onLap = time % LAP;
  return LEGS.findLast((leg) => leg.start <= onLap) ?? LEGS[0]!;
}

function timetable(): Leg[] {
  const legs: Leg[] = [];
  let start = 0;
  const add = (leg: Omit<Leg, 'start'>): void => {
    legs.push({ start, ...leg });
    start += leg.seconds;
  };
  for (const [index, to] of ROUND.entries()) {
    const from = ROUND.at(index - 1)!;
    const north = (to.lat - from.lat) * METRES_PER_DEGREE;
    const east = (to.lng - from.lng) * METRES_PER_DEGREE * Math.cos((to.lat * Math.PI) / 180);
    const angle = Math.round((Math.atan2(east, north) * 180) / Math.PI + 360) % 360;
    add({ from, to, angle, speed: to.speed, seconds: Math.hypot(north, east) / (to.speed / 3.6) });
    if (to.wait) add({ from: to, to, angle, speed: 0, seconds: to.wait });
  }
  return legs;
}
