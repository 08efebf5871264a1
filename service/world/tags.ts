import type { World } from './World';

declare module './World' {
  interface World {
    tags: Tag[];
  }
}

/** A wireless tag that is bound to a vehicle's unit, or on its way there. */
export interface Tag {
  id: number;
  imei: string;
  address: string;
  component: string;
  /** When the unit began to look for it, in seconds. */
  start?: number;
}

/** So many seconds it takes a unit to find a tag. */
export const SEARCH_TIME = 12;

export function begin(world: World): void {
  world.tags = [];
}
