import type { Motion } from './driving';
import type { Rate } from './rates';

/** One of the service's account servers. The server selector names them in the order in which they stand here. */
export interface EndPoint {
  /** The selector's alternatives below rank 1 are not to be tried. */
  rank: number;
  /** A second name under which the same server answers. */
  backup?: string;
}

/** One session in an account's access log. */
export interface Visit {
  id: number;
  application: string;
  address: string;
  byAdministrator: boolean;
  /** Unix time, in seconds, as `end` is. */
  start: number;
  end: number;
}

export interface Account {
  id: number;
  /** The contract's account number; not the user's id. */
  accountId: number;
  contractId: number;
  endPoint: string;
  login: string;
  password: string;
  passwordMustChange: boolean;
  firstSignIn: boolean;
  firstName: string;
  middleName: string;
  lastName: string;
  company: string;
  email: string;
  homePhone: string;
  workPhone: string;
  /** The phone that gets text messages: ten digits. */
  smsPhone: string;
  balance: number;
  currency: string;
  policyAccepted: boolean;
  rate: string;
  services: Services;
  /** The IMEIs of the account's vehicles. */
  vehicles: string[];
  /** The ids of the accounts that this one looks after. */
  subUsers: number[];
  /** A provider's customer who has to ask him for a new password. */
  restoredByProvider: boolean;
  validationKey: string;
  /** When validation keys were asked for, in milliseconds. */
  keyRequests: number[];
  /** The oldest first. */
  visits: Visit[];
}

/** The status of each service of a tariff, by its code name: 0 blocked, 1 enabled, 2 disabled, 3 processing. */
export type Services = Record<string, number>;

export interface Vehicle {
  imei: string;
  name: string;
  comment: string;
  regCode: string;
  icon: number;
  color: string;
  /** 1 car, 2 van, 3 motorbike. */
  carType: number;
  unit: string;
  /** The serial of the SIM card that is bound to the unit, if one is. */
  sim: string;
  profileId: number;
  isActivated: boolean;
  policyAccepted: boolean;
  autoRenewal: boolean;
  /** Who blocks the vehicle: 1 the user, 2 billing, 4 an administrator, or a sum of them. */
  blocked: number;
  blockedReason: string;
  rate: string;
  services: Services;
  motion: Motion;
}

export interface Session {
  account: Account;
  visit: Visit;
  /** The phone that gets this session's push notifications. */
  push?: { platform: string; device: string; registration: string };
}

/**
 * All that the service knows: plain records, so that a test can read and change any of it. A topic's own file
 * declares what it adds, and makes it in `begin`.
 */
export interface World {
  endPoints: Record<string, EndPoint>;
  /** By login, in small letters. */
  accounts: Record<string, Account>;
  /** By IMEI. */
  vehicles: Record<string, Vehicle>;
  /** By session id. */
  sessions: Record<string, Session>;
  /** By tariff id. */
  rates: Record<string, Rate>;
  policies: { name: string; text: string }[];
  /** What an operator has to know to add vehicles to his customers' accounts. */
  operatorKey: string;
  /** What the service tells a client that signs in about its version. */
  clientVersion: { needsUpdate: boolean; status: string; message: string };
}

/** The entry that a client names, if the table has it: "constructor" is in no table. */
export function lookUp<T>(table: Record<string, T>, key: string): T | undefined {
  return Object.hasOwn(table, key) ? table[key] : undefined;
}

/** What is made for each account, by the accounts' numbers. */
export const forAccounts = <T>({ accounts }: World, make: (account: Account) => T): Record<number, T> =>
  Object.fromEntries(Object.values(accounts).map((account) => [account.accountId, make(account)]));

/** One of the demo vehicles, by its number plate. */
export const findByRegCode = ({ vehicles }: World, regCode: string): Vehicle =>
  Object.values(vehicles).find((vehicle) => vehicle.regCode === regCode)!;
