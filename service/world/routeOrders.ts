import type { World } from './World';

declare module './World' {
  interface World {
    /** By id. */
    routeOrders: Record<string, RouteOrder>;
  }
}

/** The way of a vehicle in a period, which the service prepares until its owner can fetch it. */
export interface RouteOrder {
  id: string;
  imei: string;
  /** Unix time, in seconds, as `to` is. */
  from: number;
  to: number;
  /** When it was placed, in milliseconds. */
  placed: number;
}

export function begin(world: World): void {
  world.routeOrders = {};
}

/** After how many milliseconds an order is begun, and when it is done. */
const STARTED = 1000;
const DONE = 3000;

export function statusOf({ placed }: RouteOrder, now: number): 'queued' | 'started' | 'done' {
  const age = now - placed;
  return age < STARTED ? 'queued' : age < DONE ? 'started' : 'done';
}
