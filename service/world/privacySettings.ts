import { forAccounts, type World } from './World';

declare module './World' {
  interface World {
    /** By the accounts' numbers. */
    privacySettings: Record<number, PrivacySettings>;
  }
}

/** Each section is the account's own choice or the product's, and may be closed to the account. */
export interface PrivacySettings {
  caronlyprofiling: boolean;
  disabledbe: boolean;
  privacymodeenabled: boolean;
  positionsfrequency: { iscustom: boolean; readonly: boolean; positionsfrequency?: number };
  settingsfordatalifetime: LifeTime & {
    datalifetime?: number;
    maxdays: number;
    maxmonths: number;
    maxyears: number;
    productsettings: { datalifetime: number; interval: number };
  };
  settingsforpasswordlifetime: LifeTime & { passwordlifetime?: number };
  info?: Record<string, string>;
}

interface LifeTime {
  iscustom: boolean;
  readonly: boolean;
  /** 1 day, 2 month, 3 year. */
  interval?: number;
}

export function begin(world: World): void {
  world.privacySettings = forAccounts(world, makeSettings);
}

const makeSettings = (): PrivacySettings => ({
  caronlyprofiling: false,
  disabledbe: false,
  privacymodeenabled: true,
  positionsfrequency: { iscustom: false, readonly: false },
  settingsfordatalifetime: {
    iscustom: true,
    readonly: false,
    datalifetime: 3,
    interval: 3,
    maxdays: 1825,
    maxmonths: 60,
    maxyears: 5,
    productsettings: { datalifetime: 5, interval: 3 },
  },
  settingsforpasswordlifetime: { iscustom: false, readonly: false },
  info: {
    datalifetimeinfo: 'Positions, trips and messages are deleted when they reach this age.',
    maxdatalifetimeinfo: 'Your contract keeps them for five years at most.',
    graceperiodinfo: 'After the end of your contract your data are kept for 30 days.',
  },
});
