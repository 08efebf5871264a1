import { journeys } from './driving';
import type { Place } from './town';
import type { Vehicle } from './World';

/** The numbers that the service gives to the kinds of events. It has others, for alarms and the like. */
export const EventType = { COMMAND: 2, EVENT: 3 } as const;

/** Something that happened to a vehicle. */
export interface VehicleEvent {
  /** Unix time, in seconds. */
  time: number;
  type: (typeof EventType)[keyof typeof EventType];
  codeName: string;
  name: string;
  /** Where it happened, if that is known. */
  place?: Place;
}

declare module './World' {
  interface Vehicle {
    /** What happened to it besides its drives. */
    events?: VehicleEvent[];
  }
}

export function note(vehicle: Vehicle, event: VehicleEvent): void {
  vehicle.events = [...(vehicle.events ?? []), event];
}

/** What happened to a vehicle from one time to another, both in seconds and included. */
export function eventsOf({ motion, events = [] }: Vehicle, from: number, to: number): VehicleEvent[] {
  const drives = journeys(motion, from, to).flatMap((journey) => [
    ignition('IgnitionOn', 'Ignition on', journey.start, journey.from),
    ignition('IgnitionOff', 'Ignition off', journey.end, journey.to),
  ]);
  const switches = events.filter(({ codeName }) => codeName.startsWith('PrivacyMode'));
  const isPrivate = (time: number) =>
    switches.findLast((event) => event.time <= time)?.codeName === 'PrivacyModeOn';
  return [...drives, ...events]
    .filter(({ time }) => time >= from && time <= to)
    .map((event) => (isPrivate(event.time) ? { ...event, place: undefined } : event));
}

const ignition = (codeName: string, name: string, time: number, place: Place): VehicleEvent => ({
  time,
  type: EventType.EVENT,
  codeName,
  name,
  place,
});
