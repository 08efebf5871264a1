/*
 * Builds the demo accounts with their vehicles and past visits, all placed in time relative to the
 * moment given. `addAccount` fills both tables: it makes an account's vehicles first, then the
 * account that lists their IMEIs. Ids and IMEIs come from running counts, so the order of the
 * calls decides them. The make functions supply defaults, which the details given for a login or
 * vehicle replace.
 */
import { DAY, HOUR } from '../seconds';
import { RATES, servicesOf } from './rates';
import type { Account, Vehicle, Visit, World } from './World';

/** The password of every demo login. */
export const DEMO_PASSWORD = 'Lighthouse7';

/**
 * The fleet refers to the first two accounts through this number, so those have to stay first.
 */
const FIRST_ID = 1041;

/** The demo logins and their vehicles, at the given time in milliseconds. */
export function createAccounts(now: number): Pick<World, 'accounts' | 'vehicles'> {
  // Visits and motions count in seconds, while the clock gives milliseconds.
  const seconds = Math.floor(now / 1000);
  const accounts: World['accounts'] = {};
  const vehicles: World['vehicles'] = {};
  // Runs on across all accounts, so that no two vehicles share an IMEI.
  let vehicleCount = 0;

  function addAccount(login: string, details: Partial<Account>, ...owned: Partial<Vehicle>[]): void {
    // The number of accounts so far. A call put between others raises the ids of all accounts
    // after it.
    const index = Object.keys(accounts).length;
    const imeis = owned.map((vehicle) => {
      const added = makeVehicle(vehicleCount++, vehicle);
      vehicles[added.imei] = added;
      return added.imei;
    });
    accounts[login] = makeAccount(index, login, seconds, { vehicles: imeis, ...details });
  }

  addAccount(
    'anna.berg',
    { firstName: 'Anna', lastName: 'Berg' },
    { name: 'Silver estate', regCode: 'HH AB 214', motion: { seed: 1, live: seconds - HOUR / 4 } },
    {
      name: 'Delivery van 2',
      regCode: 'HH AB 908',
      carType: 2,
      rate: '11',
      policyAccepted: false,
      motion: { seed: 2, parked: seconds - 3 * HOUR },
    },
    {
      name: 'Motorbike',
      regCode: 'HH B 77',
      carType: 3,
      rate: '11',
      autoRenewal: false,
      blocked: 2,
      blockedReason: 'The last invoice is not paid.',
      motion: { seed: 3, parked: seconds - 9 * DAY },
    },
  );
  addAccount(
    'paul.lind',
    { firstName: 'Paul', lastName: 'Lind', endPoint: 'south' },
    { name: 'Blue hatchback', regCode: 'HH PL 31', motion: { seed: 4, live: seconds - HOUR / 4 } },
  );
  addAccount(
    'nina.vogt',
    { firstName: 'Nina', lastName: 'Vogt', passwordMustChange: true, firstSignIn: true },
    { name: 'Camper', regCode: 'HH NV 5', motion: { seed: 5, parked: seconds - DAY } },
  );
  addAccount('lars.holm', { firstName: 'Lars', lastName: 'Holm' });
  // The command test takes the second vehicle of this account and expects it not to be activated
  // yet, so the order of the two matters.
  addAccount(
    'ida.falk',
    { firstName: 'Ida', lastName: 'Falk' },
    { name: 'Red coupé', regCode: 'HH IF 12', motion: { seed: 6, parked: seconds - 2 * HOUR } },
    {
      name: 'New camper',
      regCode: 'HH IF 40',
      isActivated: false,
      motion: { seed: 7, parked: seconds - DAY },
    },
  );
  // Seven vehicles come before these, so the fleet takes the indexes 7 to 1006. Another fleet size
  // would change the IMEIs of the vehicles added later.
  addAccount(
    'fleet.large',
    { company: 'Large Fleet', restoredByProvider: true, subUsers: [FIRST_ID, FIRST_ID + 1] },
    ...Array.from({ length: 1000 }, (_, index) => fleetVehicle(index, seconds)),
  );
  addAccount(
    'otto.kern',
    { firstName: 'Otto', lastName: 'Kern' },
    { name: 'Workshop van', regCode: 'HH OK 7', unit: 'KeltR7', motion: { seed: 8, parked: seconds - HOUR } },
    {
      name: 'New trailer',
      regCode: 'HH OK 70',
      unit: 'KeltR7',
      isActivated: false,
      motion: { seed: 9, parked: seconds - DAY },
    },
  );
  addAccount(
    'vera.sand',
    { firstName: 'Vera', lastName: 'Sand' },
    {
      name: 'City car',
      regCode: 'HH VS 18',
      policyAccepted: false,
      motion: { seed: 10, parked: seconds - 5 * HOUR },
    },
  );
  return { accounts, vehicles };
}

/** Every fourth vehicle of the fleet drives; the others are parked side by side. */
function fleetVehicle(index: number, seconds: number): Partial<Vehicle> {
  // Parked vehicles stand on a grid of 40 to a column: index 41 is at 53.531, 9.932. Seeds start
  // at 100 to keep clear of those given by hand above.
  return {
    name: `Vehicle ${String(index + 1).padStart(4, '0')}`,
    motion:
      index % 4 === 0
        ? { seed: 100 + index, live: seconds - HOUR / 4 }
        : {
            lat: 53.53 + (index % 40) * 0.001,
            lng: 9.93 + Math.floor(index / 40) * 0.002,
            since: seconds - DAY,
          },
  };
}

/** The vehicle that is added to `index` others. */
export function makeVehicle(index: number, details: Partial<Vehicle>): Vehicle {
  // A rate in the details has to be a key of `RATES`, as its id and services are read below.
  // Taking the rate first makes the services match it.
  const rate = RATES[details.rate ?? '12'];
  // The details come last and so win over the defaults. Index 0 gets an IMEI ending in 017 and
  // index 1 one ending in 048; the numbers are small enough to be exact.
  return {
    imei: String(350_000_000_000_017 + index * 31),
    name: '',
    comment: '',
    regCode: '',
    icon: 1,
    color: 'c0c4c8',
    carType: 1,
    unit: 'KeltR52',
    sim: '',
    profileId: 70_001 + index,
    isActivated: true,
    policyAccepted: true,
    autoRenewal: true,
    blocked: 0,
    blockedReason: '',
    rate: rate.id,
    services: servicesOf(rate),
    motion: { lat: 53.5489, lng: 9.9872, since: 0 },
    ...details,
  };
}

function makeAccount(index: number, login: string, seconds: number, details: Partial<Account>): Account {
  // The three numbers start apart, so that one cannot pass for another: the first account has id
  // 1041, accountId 5201 and contractId 8801.
  return {
    id: FIRST_ID + index,
    accountId: 5201 + index,
    contractId: 8801 + index,
    endPoint: 'north',
    login,
    password: DEMO_PASSWORD,
    passwordMustChange: false,
    firstSignIn: false,
    firstName: '',
    middleName: '',
    lastName: '',
    company: '',
    email: `${login}@example.com`,
    homePhone: '',
    workPhone: '',
    smsPhone: String(1_713_920_010 + index),
    balance: 24.5,
    currency: 'EUR',
    policyAccepted: true,
    rate: '21',
    services: servicesOf(RATES['21']),
    vehicles: [],
    subUsers: [],
    restoredByProvider: false,
    validationKey: '',
    keyRequests: [],
    visits: pastVisits(seconds, 120),
    ...details,
  };
}

/** One session every second day, the oldest first; now and then it was an administrator's. */
function pastVisits(seconds: number, count: number): Visit[] {
  return Array.from({ length: count }, (_, index) => {
    // The last visit, index 119 of 120, began exactly two days ago, the first 240 days ago. The
    // shift by up to six hours varies the time of day but never upsets the order: starts are 47 or
    // 54 hours apart.
    const start = seconds - (count - index) * 2 * DAY - (index % 7) * HOUR;
    // Visits last 10 to 30 minutes. With 120 of them, those with the ids 40, 80 and 120 are an
    // administrator's.
    return {
      id: index + 1,
      application: index % 3 ? 'Phone client' : 'Web cabinet',
      address: `192.0.2.${(index % 9) + 1}`,
      byAdministrator: index % 40 === 39,
      start,
      end: start + 600 + (index % 5) * 300,
    };
  });
}
