import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IUser } from './IUser';

/** Holds the edited login, password and contact data of a user until the server has accepted them. */
export interface IUserEditor {
  getUser(): IUser;
  getLogin(): string | undefined;
  setLogin(login: string): void;
  /** The new password; the old one stays when there is none. */
  getPass(): string | undefined;
  setPass(pass: string | undefined): void;
  getFirstName(): string | undefined;
  setFirstName(firstName: string): void;
  getLastName(): string | undefined;
  setLastName(lastName: string): void;
  getMidName(): string | undefined;
  setMidName(midName: string): void;
  getCompany(): string | undefined;
  setCompany(company: string): void;
  getEmail(): string | undefined;
  setEmail(email: string): void;
  /** The phone that gets text messages. */
  getMobilePhone(): string | undefined;
  setMobilePhone(mobilePhone: string): void;
  getHomePhone(): string | undefined;
  setHomePhone(homePhone: string): void;
  getWorkPhone(): string | undefined;
  setWorkPhone(workPhone: string): void;

  commit(): Outcome<[], RequestFailure>;
  save(): Outcome<[], RequestFailure>;
}
