import { after, cancel, every, now } from './clock';
import type { AccelerationReading, MotionSource } from './MotionSource';
import type { PositionSource } from './position';
import { settings } from './settings';

/**
 * A drive round a block, for who tries the application at a desk. Each street takes two parts of the same kind:
 * the car starts, drives, brakes hard and stands. Everything follows from the time, so that sensors and position
 * tell of one drive.
 */

/** When in a part the driving begins, the braking, and the standing; in seconds, as its end. */
const [DRIVE, BRAKE, STAND, END] = [4, 10, 11.6, 13];

/** In m/s, and the way that a part takes then. */
const SPEED = 14;
const WAY = SPEED * ((BRAKE + STAND - DRIVE) / 2);

/** In its first seconds on a street the car still turns; in the middle there is a bump. */
const TURN = 2;
const BUMP = { start: 6, end: 6.4, acceleration: 22 };

/** How far the phone's top points to the left of the car's. */
const HOLDER_ANGLE = 30;

const GRAVITY = 9.81;
const toRadians = (degrees: number): number => (degrees * Math.PI) / 180;

/** What a part is like after so many seconds: the way so far, the speed, and how it changes. */
function drivePart(second: number): { way: number; speed: number; acceleration: number } {
  const [starting, braking] = [SPEED / DRIVE, SPEED / (STAND - BRAKE)];
  if (second < DRIVE)
    return { way: (starting * second ** 2) / 2, speed: starting * second, acceleration: starting };
  if (second < BRAKE) return { way: SPEED * (second - DRIVE / 2), speed: SPEED, acceleration: 0 };
  const left = Math.max(STAND - second, 0);
  return { way: WAY - (braking * left ** 2) / 2, speed: braking * left, acceleration: left ? -braking : 0 };
}

function driveAt(time: number) {
  const { corners } = settings.simulatedDrive;
  const corner = (index: number) => corners[(index + corners.length) % corners.length];
  const part = Math.floor(time / 1000 / END);
  const second = (time / 1000) % END;
  const street = Math.floor(part / 2) % corners.length;
  const isFirstPart = part % 2 === 0;
  const { way, speed, acceleration } = drivePart(second);

  const [from, to] = [corner(street), corner(street + 1)];
  const done = (way / WAY + (isFirstPart ? 0 : 1)) / 2;
  const heading = getHeading(from, to);
  const bend = ((heading - getHeading(corner(street - 1), from) + 540) % 360) - 180;
  const isTurning = isFirstPart && second < TURN;
  const isOnBump = isFirstPart && second >= BUMP.start && second < BUMP.end;
  return {
    lat: from.lat + (to.lat - from.lat) * done,
    lng: from.lng + (to.lng - from.lng) * done,
    speed,
    heading: isTurning ? heading - bend * (1 - second / TURN) : heading,
    forwards: acceleration,
    right: isTurning ? (speed * toRadians(bend)) / TURN : 0,
    // The engine shakes the phone a little.
    up: Math.sin(time / 20) / 20 + (isOnBump ? BUMP.acceleration : 0),
  };
}

type Corner = { lat: number; lng: number };

function getHeading(from: Corner, to: Corner): number {
  const east = (to.lng - from.lng) * Math.cos(toRadians(from.lat));
  return (Math.atan2(east, to.lat - from.lat) * 180) / Math.PI;
}

function readAcceleration(): AccelerationReading {
  const timestamp = now();
  const { forwards, right, up } = driveAt(timestamp);
  const [sin, cos] = [Math.sin(toRadians(HOLDER_ANGLE)), Math.cos(toRadians(HOLDER_ANGLE))];
  return { x: forwards * sin + right * cos, y: forwards * cos - right * sin, z: GRAVITY + up, timestamp };
}

/** Where the phone's top points. */
const readHeading = (time: number): number => (driveAt(time).heading - HOLDER_ANGLE + 360) % 360;

function repeat(period: number, job: () => void): () => void {
  const timer = every(period, job);
  return () => cancel(timer);
}

const ORIENTATION_PERIOD = 100;

export const simulatedMotion: MotionSource = {
  watchAcceleration: (period, tell) => repeat(period, () => tell(readAcceleration())),
  watchHeading: (period, tell) =>
    repeat(period, () => {
      const timestamp = now();
      const heading = readHeading(timestamp);
      tell({ magneticHeading: heading, trueHeading: heading, headingAccuracy: 0, timestamp });
    }),
  watchOrientation: (tell) =>
    repeat(ORIENTATION_PERIOD, () => {
      const timestamp = now();
      tell({ alpha: (360 - readHeading(timestamp)) % 360, beta: 0, gamma: 0, timestamp });
    }),
};

const SECOND = 1000;

/** Fixes tell of whole seconds, as those of a satellite receiver do. */
function readFix() {
  const timestamp = Math.round(now() / SECOND) * SECOND;
  const { lat, lng, speed } = driveAt(timestamp);
  return { coords: { latitude: lat, longitude: lng, accuracy: 5, speed }, timestamp };
}

export const simulatedPosition: PositionSource = {
  getCurrentPosition: (tell) => void after(0, () => tell(readFix())),
  watchPosition: (tell) => every(SECOND, () => tell(readFix())),
  clearWatch: cancel,
};

export function isDriveSimulated(): boolean {
  const { server, corners } = settings.simulatedDrive;
  return corners.length > 0 && server !== '' && settings.mainServer.startsWith(server);
}
