import { Deferred, type Outcome, resolved } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { accountUrls } from '#core/net/accountUrls';
import { CANCELLED, isCancelled } from '#core/net/cancelled';
import { hvAjax, type Request } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { UrlUtils } from '#core/utils/UrlUtils';
import { navigate, parseAddress } from '#platform/address';
import { after, cancel, type Timer } from '#platform/clock';
import type { AccountInfoReply } from './AccountInfoReply';
import { endedWithin } from './endedWithin';
import type { IUser } from './IUser';
import type {
  CacheParams,
  CacheSwitches,
  DataSource,
  IUserLoader,
  SignInParams,
  SubUsersReply,
} from './IUserLoader';
import type { LoginReply } from './LoginReply';
import { ServerSelector } from './ServerSelector';
import { signInCache } from './signInCache';

export interface UserLoaderOptions {
  cacheParams?: CacheSwitches;
  autoReloadTimeout?: number;
  autoReauthorize?: boolean;
  loadAfterAuthorize?: boolean;
}

/** A user who types his password, or a guest, whose session is open already. */
type Credentials =
  | { login: string; pass: string; sessionId?: undefined }
  | { login: string; pass?: undefined; sessionId: string };

type SignIn = Deferred<[reply: LoginReply], RequestFailure | []>;
type Load = Deferred<[reply: AccountInfoReply], RequestFailure | []>;

/** How long the end of a session waits for its last requests, in milliseconds. */
const LAST_REQUESTS_TIMEOUT = 3000;

/** Signs in and out, loads the account, and remembers what its switches allow. */
export class UserLoaderCrm implements IUserLoader {
  static {
    Classes.createClass(UserLoaderCrm, 'core.user.UserLoaderCrm');
  }

  static readonly USER_CACHE_PARAMS: CacheSwitches = {
    loginPass: false,
    authorizeData: false,
    userData: false,
  };
  static readonly USER_AUTO_RELOAD_TIMEOUT: number = 0;
  static readonly USER_AUTO_REATHORIZE: boolean = false;
  static readonly USER_LOAD_AFTER_AUTHORIZE: boolean = false;

  static {
    Consts.copyTo(UserLoaderCrm);
  }

  protected m_user!: IUser;
  protected m_cacheParams = UserLoaderCrm.USER_CACHE_PARAMS;
  protected m_autoReloadTimeout = UserLoaderCrm.USER_AUTO_RELOAD_TIMEOUT;
  protected m_autoReauthorize = UserLoaderCrm.USER_AUTO_REATHORIZE;
  protected m_loadAfterAuthorize = UserLoaderCrm.USER_LOAD_AFTER_AUTHORIZE;

  private m_dataSource: DataSource = 'unspecified';
  private m_serverSelector?: ServerSelector;
  private m_load?: Load;
  private m_accountRequest?: Outcome;
  private m_reloadTimer?: Timer;
  /** A refused load has led to the present sign-in. */
  private m_isReauthorizing = false;

  // What the latest sign-in took from the cache, and whether the remembered account is his.
  private m_isLoginPassFromCache = false;
  private m_isReplyFromCache = false;
  private m_isAccountRemembered = false;

  /** What the present session was opened with. */
  private m_credentials?: Credentials;
  private m_isRemembered = false;

  construct(user: IUser, options?: UserLoaderOptions): void {
    this.m_user = user;
    Classes.addMembers(this, options);
  }

  getCacheParams(): CacheParams {
    return {
      ...this.m_cacheParams,
      loginPassExists: signInCache.getText('loginPass'),
      authorizeDataExists: signInCache.getText('authorize'),
      userDataExists: signInCache.getText('userData'),
    };
  }

  setCacheParams(switches: CacheSwitches): void {
    this.m_cacheParams = switches;
  }

  getIsLoginPassFromCache(): boolean {
    return this.m_isLoginPassFromCache;
  }

  rememberLoginPass(): void {
    if (!this.m_cacheParams.loginPass || !this.m_credentials?.pass) return;
    this.m_isRemembered = signInCache.save('loginPass', this.m_credentials);
  }

  changeLoginPass(login: string, pass?: string): void {
    // A guest's session does without.
    if (!this.m_credentials?.pass) return;
    this.m_credentials = { login, pass: pass || this.m_credentials.pass };
    if (this.m_isRemembered) this.rememberLoginPass();
  }

  getIsForgotten(): boolean {
    // Also when the sign-in with what was remembered is still on its way, or has failed.
    const login = this.m_credentials?.login ?? this.m_user.getLogin();
    const isFromCache = this.m_isRemembered || this.m_isLoginPassFromCache;
    return isFromCache && signInCache.load('loginPass')?.login !== login;
  }

  getIsGuest(): boolean {
    return this.m_credentials?.sessionId !== undefined;
  }

  getDataSource(): DataSource {
    return this.m_dataSource;
  }

  getIsOnline(): boolean {
    return this.m_dataSource === 'server';
  }

  getAutoReloadTimeout(): number {
    return this.m_autoReloadTimeout;
  }

  setAutoReloadTimeout(milliseconds: number): void {
    this.m_autoReloadTimeout = milliseconds;
  }

  getAutoReauthorize(): boolean {
    return this.m_autoReauthorize;
  }

  setAutoReauthorize(enabled: boolean): void {
    this.m_autoReauthorize = enabled;
  }

  getLoadAfterAuthorize(): boolean {
    return this.m_loadAfterAuthorize || this.m_isReauthorizing;
  }

  setLoadAfterAuthorize(enabled: boolean): void {
    this.m_loadAfterAuthorize = enabled;
  }

  authorize(params: SignInParams = {}): Outcome<[reply: LoginReply], RequestFailure | []> {
    this.m_serverSelector?.cancel();
    const signIn: SignIn = new Deferred();
    this.m_isLoginPassFromCache = false;
    this.m_isReplyFromCache = false;
    this.m_isAccountRemembered = false;
    const credentials = params.url ? readAddress(params.url) : this.findLoginPass(params);
    if (credentials) this.askServer(signIn, credentials);
    else this.onAuthorizeFailed(signIn, []);
    return signIn.promise();
  }

  load(): Outcome<[reply: AccountInfoReply], RequestFailure | []> {
    this.stopReloadTimer();
    const load: Load = this.m_load?.state() === 'pending' ? this.m_load : new Deferred();
    this.m_load = load;
    const sessionId = this.m_user.getSessionId();
    // Only the newest answer counts, and ends every load under way.
    const request = this.requestAccount();
    this.m_accountRequest = request;
    const isNewest = () => this.m_accountRequest === request;
    request
      .done((reply) => {
        if (isNewest()) this.onLoaded(load, reply);
      })
      .fail((_, kind) => {
        if (!isNewest()) return;
        // Whoever was signed in again meanwhile asks in his new session.
        if (sessionId === this.m_user.getSessionId()) this.onLoadFailed(load, kind);
        else this.load();
      });
    return load.promise();
  }

  logout(reloadPage = false, lastRequests: readonly Outcome[] = []): Outcome {
    this.cancel();
    // Taken now: the next user's sign-in may move the addresses before the request leaves.
    const url = accountUrls.USER_LOGOUT_URL;
    const sessionid = this.m_user.getSessionId();
    this.m_credentials = undefined;
    this.m_isRemembered = false;
    const ended: Outcome = sessionid
      ? endedWithin(LAST_REQUESTS_TIMEOUT, lastRequests).then(() => hvAjax(url, { data: { sessionid } }))
      : resolved();
    if (reloadPage) {
      const address = UrlUtils.deleteUrlParam('sessionid');
      endedWithin(LAST_REQUESTS_TIMEOUT, [ended]).done(() => navigate(address));
    }
    return ended;
  }

  cancel(): void {
    this.stopReloadTimer();
    this.m_accountRequest = undefined;
    this.m_serverSelector?.cancel();
    this.m_load?.reject(...CANCELLED);
  }

  loadBalance(): Request<{ balance?: string }> {
    return hvAjax<{ balance?: string }>(accountUrls.USER_BALANCE, {
      data: { sessionid: this.m_user.getSessionId() },
    });
  }

  loadSubUsers(): Request<SubUsersReply> {
    return hvAjax<SubUsersReply>(accountUrls.SUB_USERS_URL, {
      data: { sessionid: this.m_user.getSessionId() },
    });
  }

  clearLoginPassCache(): void {
    signInCache.clear('loginPass');
  }

  clearAllCache(): void {
    signInCache.clear('loginPass', 'authorize', 'userData');
  }

  protected requestAccount(): Outcome<[reply: AccountInfoReply, ...unknown[]], RequestFailure> {
    return hvAjax<AccountInfoReply>(accountUrls.USER_LOAD_URL, {
      dataType: 'json',
      data: this.getAccountData(),
    });
  }

  protected getAccountData(): { sessionid?: string; applicationkey: string } {
    return { sessionid: this.m_user.getSessionId(), applicationkey: consts.APP_KEY };
  }

  /** The given login and password or, where none is given, the remembered ones. */
  private findLoginPass({ login, pass }: SignInParams): Credentials | undefined {
    const remembered = this.m_cacheParams.loginPass ? signInCache.load('loginPass') : undefined;
    const isGiven = Boolean(login || pass);
    // A guest has no password: his session goes on as it is, or he does not, least of all as the phone's owner.
    if (!isGiven && this.getIsGuest()) return this.m_credentials;
    // He may have set a new password in another tab.
    const own = remembered?.login === this.m_credentials?.login ? remembered : undefined;
    const used = isGiven ? { login, pass } : (own ?? this.m_credentials ?? remembered);
    if (!used?.login || !used.pass) return undefined;
    this.m_isLoginPassFromCache = used.login === remembered?.login && used.pass === remembered.pass;
    return { login: used.login, pass: used.pass };
  }

  private askServer(signIn: SignIn, credentials: Credentials): void {
    const { login, pass, sessionId } = credentials;
    if (pass) {
      this.m_user.setLogin(login);
      this.m_user.setPass(pass);
    }
    this.m_serverSelector = new ServerSelector();
    this.m_serverSelector
      .authorize(login, pass, sessionId)
      .done((reply) => {
        this.remember(credentials, reply);
        signIn.resolve(reply);
      })
      .fail((...failure) => this.onAuthorizeFailed(signIn, failure, Boolean(sessionId)));
  }

  /** A guest touches nothing that is remembered. Anybody else who is not remembered yet forgets the one before. */
  private remember(credentials: Credentials, reply: LoginReply): void {
    const { login, pass } = this.m_credentials ?? {};
    const isSame = login === credentials.login && pass === credentials.pass;
    this.m_credentials = credentials;
    this.m_isRemembered = this.m_isLoginPassFromCache || (isSame && this.m_isRemembered);
    if (credentials.sessionId) return;
    // Who signs in once more has his PIN already.
    if (!this.m_isLoginPassFromCache && !isSame) {
      signInCache.clear('loginPass', 'userData');
      appDomain.app.getPinManager().clearPin();
    }
    if (this.m_cacheParams.authorizeData) signInCache.save('authorize', reply);
  }

  private onAuthorizeFailed(signIn: SignIn, failure: RequestFailure | [], isGuest = false): void {
    const [, kind] = failure;
    const isRefused = kind === -1 && !isCancelled(failure);
    if (!isRefused && this.m_isLoginPassFromCache && this.m_cacheParams.authorizeData) {
      const reply = signInCache.load('authorize');
      if (reply?.sessionid) {
        this.m_isReplyFromCache = true;
        signIn.resolve({ ...reply, sessionid: reply.sessionid });
        return;
      }
    }
    if (isRefused && !isGuest) {
      this.clearAllCache();
      this.m_isLoginPassFromCache = false;
    }
    this.m_isReauthorizing = false;
    signIn.reject(...failure);
  }

  private onLoaded(load: Load, reply: AccountInfoReply): void {
    if (!reply.user) {
      this.onLoadFailed(load, 'exception');
      return;
    }
    if (this.m_cacheParams.userData && !this.getIsGuest())
      this.m_isAccountRemembered = signInCache.save('userData', reply);
    this.finishLoad(load, reply, 'server');
  }

  private onLoadFailed(load: Load, kind: RequestFailure[1]): void {
    const isRefused = kind === 'error';
    const isRemembered = this.m_isReplyFromCache || this.m_isAccountRemembered;
    if (!isRefused && isRemembered && this.m_cacheParams.userData) {
      const reply = signInCache.load('userData');
      if (reply?.user) {
        this.finishLoad(load, reply, 'cache');
        return;
      }
    }
    // A load that is refused right after such a sign-in would be refused for ever.
    const isToSignIn = isRefused && this.m_autoReauthorize && !this.m_isReauthorizing;
    this.m_isReauthorizing = false;
    if (!isRefused) this.startReloadTimer();
    load.reject();
    if (!isToSignIn) return;
    this.m_isReauthorizing = true;
    this.m_user.authorize();
  }

  private finishLoad(load: Load, reply: AccountInfoReply, source: DataSource): void {
    this.m_isReauthorizing = false;
    this.m_dataSource = source;
    this.startReloadTimer();
    load.resolve(reply);
  }

  private startReloadTimer(): void {
    if (!this.m_autoReloadTimeout || !this.m_user.getSessionId()) return;
    this.m_reloadTimer = after(this.m_autoReloadTimeout, () => this.m_user.load());
  }

  private stopReloadTimer(): void {
    cancel(this.m_reloadTimer);
  }
}

/** Another application hands a session over in the address of this one. */
function readAddress(url: string): Credentials | undefined {
  if (!parseAddress(url)) return undefined;
  const { login, sessionid } = UrlUtils.getUrlParams(url);
  return login && sessionid ? { login, sessionId: sessionid } : undefined;
}
