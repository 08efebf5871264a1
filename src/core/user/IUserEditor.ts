import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { Fields } from '#core/utils/WithFields';
import type { IUser } from './IUser';

export interface UserFields {
  login: string | undefined;
  /** The new password; the old one stays when there is none. */
  pass: string | undefined;
  firstName: string | undefined;
  lastName: string | undefined;
  midName: string | undefined;
  company: string | undefined;
  email: string | undefined;
  /** The phone that gets text messages. */
  mobilePhone: string | undefined;
  homePhone: string | undefined;
  workPhone: string | undefined;
}

/** Holds the edited login, password and contact data of a user until the server has accepted them. */
export interface IUserEditor extends Fields<UserFields, 'set'> {
  getUser(): IUser;
  commit(): Outcome<[], RequestFailure>;
  save(): Outcome<[], RequestFailure>;
}
