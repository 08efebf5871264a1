import { consts } from '#core/consts/constants';
import type { TripEventEntry } from '#core/scoring/BaseTripEvent';

/** The kinds of events that are counted, by a part of their types' names. An "OverSpeed" is also a "Speed". */
const KINDS = {
  acc: 'Acceleration',
  drg: 'Deceleration',
  side: 'Side',
  speed: 'Speed',
  mileage: 'Mileage',
  idle: 'Idle',
  overSpeed: 'OverSpeed',
  speedFleet: 'SpeedFleet',
  maxSpeed: 'MaxSpeed',
} as const;

/** How many events of a kind there were, and the highest level among them. */
type EventCounts = Record<`${keyof typeof KINDS}${'Count' | 'Level'}`, number>;

export function countEvents(entries: readonly TripEventEntry[]): EventCounts {
  const counted = entries.filter((entry) => isListed(entry) && !isExcepted(nameByNumber(entry)));
  const counts = Object.entries(KINDS).flatMap(([kind, name]) => {
    const levels = counted.filter(({ trip_event }) => String(trip_event).includes(name)).map(levelAsNumber);
    return [
      [`${kind}Count`, levels.length],
      [`${kind}Level`, Math.max(0, ...levels)],
    ];
  });
  return Object.fromEntries(counts) as EventCounts;
}

/** Whether a deployment wants to hear of such events; most want all. */
export const isListed = (entry: TripEventEntry): boolean => isListedName(nameByNumber(entry));

export const isListedName = (name: string): boolean => consts.TRIP_EVENTS?.includes(name) ?? true;

export const isExcepted = (name: string): boolean => consts.EXCEPT_TRIP_EVENTS?.includes(name) ?? false;

/** 0 for none. */
const levelAsNumber = ({ level }: Pick<TripEventEntry, 'level'>): number =>
  Number.parseInt(String(level), 10) || 0;

export const nameByNumber = (entry: Pick<TripEventEntry, 'trip_event' | 'level'>): string =>
  `${entry.trip_event}${levelAsNumber(entry) || ''}`;
