import type { World } from './World';

declare module './World' {
  interface World {
    supportRequests: { account: number; contract: number; email: string; text: string }[];
  }
}

export function begin(world: World): void {
  world.supportRequests = [];
}
