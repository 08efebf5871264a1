import { journeys } from './driving';
import type { Place } from './town';
import type { Vehicle } from './World';

/** The numbers that the service gives to the kinds of events. It has others, for alarms and the like. */
export const EventType = { COMMAND: 2, EVENT: 3 } as const;

/** Something that happened to a vehicle. */
interface VehicleEvent {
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
export function eventsOf(vehicle: Vehicle, from: number, to: number): VehicleEvent[] {
  const { motion, events = [] } = vehicle;
  const drives = journeys(motion, from, to).flatMap((journey) => [
    ignition('IgnitionOn', 'Ignition on', journey.start, journey.from),
    ignition('IgnitionOff', 'Ignition off', journey.end, journey.to),
  ]);
  return [...drives, ...events]
    .filter(({ time }) => time >= from && time <= to)
    .map((event) => (isPrivateAt(vehicle, event.time) ? { ...event, place: undefined } : event));
}

/** Whether the vehicle was in privacy mode, in which nobody is told where it is. */
export function isPrivateAt({ events = [] }: Vehicle, time: number): boolean {
  const last = events.findLast((event) => event.time <= time && event.codeName.startsWith('PrivacyMode'));
  return last?.codeName === 'PrivacyModeOn';
}

const ignition = (codeName: string, name: string, time: number, place: Place): VehicleEvent => ({
  time,
  type: EventType.EVENT,
  codeName,
  name,
  place,
});
