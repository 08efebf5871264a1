import { outline, type Place } from './town';
import { forAccounts, type World } from './World';

declare module './World' {
  interface World {
    /** By the accounts' numbers, the oldest first. */
    zones: Record<number, Zone[]>;
    /** The id of the zone that was made last. */
    lastZoneId: number;
  }
}

/** An area that a customer has drawn on his map. */
export interface Zone {
  id: number;
  name: string;
  /** 0xRRGGBB. */
  color: number;
  points: Place[];
}

/** That of the first account's first zone. */
export const FIRST_ZONE_ID = 4101;

/** Zones round some blocks: their name, colour, and the streets to the west, south, east and north. */
type Area = [name: string, color: number, ...edges: [number, number, number, number]];

const AREAS: Record<string, Area[]> = {
  'anna.berg': [
    ['Harbour', 0x0093d7, 2, 0, 9, 3],
    ['Home', 0x5cab16, 10, 13, 12, 15],
    ['Old town', 0xe08900, 5, 10, 10, 14],
    ['School', 0xd93d00, 13, 11, 14, 13],
  ],
  'fleet.large': Array.from({ length: 300 }, (_, index) => {
    const [west, south] = [index % 20, Math.floor(index / 20)];
    return [`Depot ${String(index + 1).padStart(3, '0')}`, 0x0052ae, west, south, west + 1, south + 1];
  }),
};

export function begin(world: World): void {
  world.lastZoneId = FIRST_ZONE_ID - 1;
  world.zones = forAccounts(world, ({ login }) =>
    (AREAS[login] ?? []).map(([name, color, ...edges]) => ({
      id: ++world.lastZoneId,
      name,
      color,
      points: outline(edges).filter((_, index) => index % 3 === 0),
    })),
  );
}
