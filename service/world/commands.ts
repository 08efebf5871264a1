import type { World } from './World';

declare module './World' {
  interface Vehicle {
    /** What the owner's commands switch; a member that is not set is off. */
    engineBlocked?: boolean;
    doorsLocked?: boolean;
    sirenOn?: boolean;
    armed?: boolean;
    serviceMode?: boolean;
    privacyMode?: boolean;
  }
}

/** Whoever parks his vehicle locks it. */
export function begin({ vehicles }: World): void {
  for (const vehicle of Object.values(vehicles)) vehicle.doorsLocked = 'parked' in vehicle.motion;
}
