import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IRateManager } from '#core/rates/IRateManager';
import { Classes } from '#core/system/Classes';
import type { IHashTable } from '#core/system/IHashTable';
import type { AccountInfoReply } from './AccountInfoReply';
import type { AccountUpdate } from './events/UserEvent';
import type { IUserEditor } from './IUserEditor';
import type { IUserLoader, SignInParams } from './IUserLoader';
import type { LoginReply } from './LoginReply';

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

  /** Not 0 when the account has never been signed in to before. */
  isFirstLogin(): number;
  getNeedPasswordChange(): boolean;
  /** Whether the last sign-in is so long ago that the user has to sign in again behind his PIN. */
  getSessionIsExpired(): boolean;

  /**
   * Signs in with a login and password, or with the session and login in an address, or without parameters
   * as the last time. Without parameters it joins a sign-in under way; with some it takes that one's place.
   */
  authorize(params?: SignInParams): Outcome<[reply: LoginReply], RequestFailure | []>;
  /** Loads the account. */
  load(): Outcome<[reply: AccountInfoReply], RequestFailure | []>;
  /** Ends the session, here at once and on the server when its last requests have ended. */
  logout(reloadPage?: boolean, lastRequests?: readonly Outcome[]): Outcome;
  /** Ends the user's work when another takes his place. */
  release(): void;
  getUserLoader(): IUserLoader;
  createEditor(): IUserEditor;

  /** The session is checked again and again, from the first account load on. */
  startCheckExpireSession(): void;
  stopCheckExpireSession(): void;

  checkAuthorized(): Outcome<[]>;
  /** Resolved when the account has never been signed in to before, else rejected. */
  checkFirstLogin(): Outcome<[], []>;
  /** Resolved before the first "UPDATED" is told, with what its listeners get. */
  checkLoaded(): Outcome<[event: undefined, update: AccountUpdate]>;
  loadSubUsers(reload?: boolean): Outcome<[], []>;
  checkSubUsersLoaded(): Outcome<[], []>;

  /** Has the server send a new password to the owner of a tracker, or of this phone. */
  restorePasswordByImei(params?: { imei?: string }): Outcome<unknown[], RequestFailure>;
  restorePasswordByLogin(params: { login: string }): Outcome<unknown[], RequestFailure>;

  // Called by the user's editor alone; whoever wants to hear of an edit watches the getter.
  __setFirstName(firstName: string | undefined): void;
  __setLastName(lastName: string | undefined): void;
  __setMidName(midName: string | undefined): void;
  __setEmail(email: string | undefined): void;
  __setMobilePhone(mobilePhone: string | undefined): void;
  __setWorkPhone(workPhone: string | undefined): void;
  __setCompany(company: string | undefined): void;
}

export const IUser = Classes.createInterface<IUser>([], 'core.user.IUser');
