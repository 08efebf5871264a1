import { findHouse, type Place } from './town';
import { forAccounts, type World } from './World';

declare module './World' {
  interface World {
    /** By the accounts' numbers, the oldest first. */
    pois: Record<number, Poi[]>;
    /** The id of the place that was marked last. */
    lastPoiId: number;
  }
}

/** A place that a customer has marked on his map. */
export interface Poi {
  id: number;
  name: string;
  place: Place;
  /** What clients send along; not every one does. */
  type?: string;
  icon?: string;
}

const PLACES: Record<string, [name: string, street: string, house: number][]> = {
  'anna.berg': [
    ['Office', 'Lindenstraße', 54],
    ['Ferry pier', 'Kaiserkai', 62],
    ['Garage', 'Feldstraße', 20],
    ['Riding school', 'Gartenstraße', 88],
  ],
};

export function begin(world: World): void {
  world.lastPoiId = 700;
  world.pois = forAccounts(world, ({ login }) =>
    (PLACES[login] ?? []).map(([name, street, house]) => ({
      id: ++world.lastPoiId,
      name,
      place: findHouse(street, house)!,
    })),
  );
}
