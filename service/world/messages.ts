import { HOUR } from '../seconds';
import type { World } from './World';

declare module './World' {
  interface World {
    /** By IMEI, the oldest first. A vehicle's own are made when somebody asks for them. */
    messages: Record<string, Message[]>;
    /** Whether new messages come while somebody is signed in. */
    writesMessages: boolean;
  }
}

export interface Message {
  id: number;
  /** Unix time, in seconds. */
  time: number;
  /** Both may hold markup. */
  title: string;
  text: string;
  priority: number;
  event: { type: string; codeName: string };
  isRead: boolean;
  /** When it was last written or read, in milliseconds. */
  changed: number;
}

export function begin(world: World): void {
  world.messages = {};
  world.writesMessages = false;
}

/** The first new message follows a sign-in after so many seconds, and each further one the one before. */
const FIRST = 30;
const PAUSE = 600;

const PAST_MESSAGES = 12;

const KINDS: Pick<Message, 'title' | 'text' | 'priority' | 'event'>[] = [
  {
    title: 'Speed limit exceeded',
    text: 'The vehicle was driven at <b>74 km/h</b> where 50 are allowed.',
    priority: 1,
    event: { type: '12', codeName: 'OverSpeed' },
  },
  {
    title: 'Low battery',
    text: 'While the vehicle was parked, its battery was down to <b>11.6 V</b>.<br/>Please have it checked before it fails you.',
    priority: 2,
    event: { type: '31', codeName: 'LowBattery' },
  },
  {
    title: 'Next maintenance',
    text: 'Please arrange a date for the next maintenance in good time.',
    priority: 0,
    event: { type: '44', codeName: 'Maintenance' },
  },
  {
    title: 'No signal for a while',
    text: 'The tracker could not be reached for half an hour. It has sent what it recorded meanwhile.',
    priority: 0,
    event: { type: '27', codeName: 'NoSignal' },
  },
];

/**
 * What the service has written about a vehicle, at a time in seconds, to somebody who signed in at another. Of one that
 * is parked there is no news.
 */
export function findMessages(world: World, imei: string, now: number, signedIn: number): Message[] {
  // Each vehicle begins with another kind.
  const first = Object.keys(world.vehicles).indexOf(imei);
  world.messages[imei] ??= Array.from({ length: PAST_MESSAGES }, (_, index) => {
    const age = PAST_MESSAGES - index;
    return { ...write(index, first, now - 5 * HOUR * age * age), isRead: true };
  });
  const messages = world.messages[imei];
  const due = now - ((now - signedIn - FIRST) % PAUSE);
  const isDue = due <= now && (messages.at(-1)?.time ?? 0) < due;
  const writes = world.writesMessages && 'live' in world.vehicles[imei].motion;
  if (writes && isDue) messages.push(write(messages.length, first, due, now));
  return messages;
}

const write = (index: number, first: number, time: number, now = time): Message => ({
  id: 4001 + index,
  time,
  ...KINDS[(first + index) % KINDS.length],
  isRead: false,
  changed: now * 1000,
});
