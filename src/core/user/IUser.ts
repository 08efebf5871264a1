import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { IRateManager } from '#core/rates/IRateManager';
import { Classes } from '#core/system/Classes';
import type { IHashTable } from '#core/system/IHashTable';

/** The signed-in customer and his session. */
export interface IUser extends Observable {
  getId(): string | undefined;
  getLogin(): string | undefined;
  setLogin(login: string): void;
  getPass(): string | undefined;
  setPass(pass: string): void;
  getSessionId(): string | undefined;
  getFirstName(): string | undefined;
  getLastName(): string | undefined;
  getMidName(): string | undefined;
  getEmail(): string | undefined;
  getMobilePhone(): string | undefined;
  getHomePhone(): string | undefined;
  getWorkPhone(): string | undefined;
  getCompany(): string | undefined;
  getContractId(): string | undefined;
  getAccountId(): string | undefined;
  getBalance(): string | number | undefined;
  getTrackersImei(): string[];
  getSubUsers(): IHashTable<IUser>;
  getRateManager(): IRateManager;
  setParams(params: { rateManager?: IRateManager }): void;

  isFirstLogin(): boolean | number;
  getNeedPasswordChange(): boolean;
  /** Whether the last sign-in is so long ago that the user has to sign in again behind his PIN. */
  getSessionIsExpired(): boolean;

  authorize(params?: { login?: string; pass?: string; url?: string }): Outcome;
  load(): Outcome;
  logout(reloadPage?: boolean): Outcome;
  checkAuthorized(): Outcome<[]>;
  checkFirstLogin(): Outcome<[], []>;
  checkLoaded(): Outcome;
  loadSubUsers(reload?: boolean): Outcome;
  checkSubUsersLoaded(): Outcome;
}

export const IUser = Classes.createInterface<IUser>([], 'core.user.IUser');
