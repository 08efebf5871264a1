import type { Outcome } from '#core/base/Deferred';
import type { Request } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { Listed } from '#core/utils/toList';
import type { AccountInfoReply } from './AccountInfoReply';
import type { LoginReply } from './LoginReply';

/** A login with its password, or an address whose parameters "sessionid" and "login" name an open session. */
export interface SignInParams {
  login?: string;
  pass?: string;
  url?: string;
}

/** What is remembered for the next sign-in: the login and password, and the server's two replies. */
export interface CacheSwitches {
  loginPass: boolean;
  authorizeData: boolean;
  userData: boolean;
}

/** The switches, and the stored texts themselves. */
export interface CacheParams extends CacheSwitches {
  loginPassExists: string | null;
  authorizeDataExists: string | null;
  userDataExists: string | null;
}

/** Where the account's data came from. */
export type DataSource = 'unspecified' | 'server' | 'cache';

/** Signs a user in and out at the server, loads his account, and remembers what he need not type again. */
export interface IUserLoader {
  getCacheParams(): CacheParams;
  setCacheParams(switches: CacheSwitches): void;
  /** Whether the last sign-in used the very login and password that were remembered. */
  getIsLoginPassFromCache(): boolean;
  /** Remembers the login and password of the present session for the next one. */
  rememberLoginPass(): void;
  /** The server knows the present user by these from now on; his PIN and what is remembered of him stay his. */
  changeLoginPass(login: string, pass?: string): void;
  /** Whether the present user was remembered and, by what another tab did, no longer is. */
  getIsForgotten(): boolean;
  /** Whether the session came in an address: nothing that this phone remembers is this user's. */
  getIsGuest(): boolean;
  getDataSource(): DataSource;
  /** Whether the account's data are fresh from the server. */
  getIsOnline(): boolean;
  /** The pause between two loads of the account, in milliseconds; 0 for a single one. */
  getAutoReloadTimeout(): number;
  setAutoReloadTimeout(milliseconds: number): void;
  /** Whether to sign in again when the server refuses to load the account. */
  getAutoReauthorize(): boolean;
  setAutoReauthorize(enabled: boolean): void;
  /** Whether each sign-in is followed by a load of the account. */
  getLoadAfterAuthorize(): boolean;
  setLoadAfterAuthorize(enabled: boolean): void;

  // These belong to the user, who calls them through his operations of the same names.
  authorize(params?: SignInParams): Outcome<[reply: LoginReply], RequestFailure | []>;
  load(): Outcome<[reply: AccountInfoReply], RequestFailure | []>;
  logout(reloadPage?: boolean, lastRequests?: readonly Outcome[]): Outcome;
  /** Sign-ins and loads under way end as cancelled. */
  cancel(): void;
  loadBalance(): Request<{ balance?: string }>;
  loadSubUsers(): Request<SubUsersReply>;

  clearLoginPassCache(): void;
  clearAllCache(): void;
}

/** The users whom an account looks after, each with an account of his own. */
export interface SubUsersReply {
  user?: Listed<AccountInfoReply & { id: string }>;
}
