import { Deferred, type Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { accountUrls } from '#core/net/accountUrls';
import { isCancelled } from '#core/net/cancelled';
import { hvAjax, type Request } from '#core/net/hvAjax';
import { makeCheckSum } from '#core/net/makeCheckSum';
import type { RequestFailure } from '#core/net/RequestFailure';
import { whileWanted } from '#core/net/whileWanted';
import type { IRateManager } from '#core/rates/IRateManager';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { HashTable } from '#core/system/HashTable';
import type { TrackerEntry } from '#core/trackers/ITracker';
import { isTrue } from '#core/utils/isTrue';
import { Task } from '#core/utils/Task';
import { type Listed, toList } from '#core/utils/toList';
import { UrlUtils } from '#core/utils/UrlUtils';
import { withGetters } from '#core/utils/withGetters';
import { navigate } from '#platform/address';
import { after, cancel, elapsed, type Timer } from '#platform/clock';
import type { AccountInfoReply, UserEntry } from './AccountInfoReply';
import { type AccountUpdate, UserEvent } from './events/UserEvent';
import { IUser } from './IUser';
import type { SignInParams, SubUsersReply } from './IUserLoader';
import type { LoginReply } from './LoginReply';
import { UserEditor } from './UserEditor';
import { UserLoaderCrm, type UserLoaderOptions } from './UserLoaderCrm';

export interface UserOptions {
  userLoaderClass?: new () => UserLoaderCrm;
  userLoader?: UserLoaderOptions;
}

/** A new customer of a phone network's operator. */
export interface Registration {
  operatorKey?: string;
  operatorId?: string;
  phoneNumber: string;
}

/** The server's record of a customer, with what he has edited since. */
const NOTHING: Partial<UserEntry> = {};
const GETTERS = {
  getFirstName: 'firstname',
  getLastName: 'lastname',
  getMidName: 'midname',
  getEmail: 'email',
  getMobilePhone: 'smsphone',
  getHomePhone: 'homephone',
  getWorkPhone: 'workphone',
  getCompany: 'company',
  getBalance: 'balance',
} as const;

/** The customer: his session, which every request names, and what the server tells of his account. */
export class User extends withGetters(NOTHING, GETTERS, Observable) implements IUser {
  static {
    Classes.createClass(User, 'core.user.User');
    Classes.inherit(User, IUser);
  }

  /** How often the session is checked, and how old a sign-in may get behind the PIN, in milliseconds. */
  static readonly USER_SESSION_EXPIRE_TIMEOUT: number = 30_000;
  static readonly USER_SESSION_EXPIRE_PIN_TIMEOUT: number = 18_000_000;

  static {
    Consts.copyTo(User);
  }

  private m_login?: string;
  private m_pass?: string;
  private m_sessionId?: string;
  private m_signInTime?: number;
  private m_firstLogin = 0;
  private m_needPasswordChange = false;

  private m_trackersImei: string[] = [];
  private m_subUsers = new HashTable<User>();
  private m_rateManager!: IRateManager;

  private readonly m_userLoader: UserLoaderCrm;
  private readonly m_sessionCheck = new Task({
    func: () => this.checkSession(),
    timeout: User.USER_SESSION_EXPIRE_TIMEOUT,
  });
  private m_loadTimer?: Timer;
  private m_signIn?: Outcome<[reply: LoginReply], RequestFailure | []>;
  private m_load?: Outcome<[reply: AccountInfoReply], RequestFailure | []>;

  private readonly m_authorized = new Deferred<[]>();
  private readonly m_firstLoginKnown = new Deferred<[], []>();
  private m_loaded = new Deferred<[event: undefined, update: AccountUpdate]>();
  private m_subUsersLoaded = new Deferred<[reply: SubUsersReply], []>();

  constructor({ userLoaderClass = UserLoaderCrm, userLoader }: UserOptions = {}) {
    super();
    this.m_userLoader = create(userLoaderClass, this, userLoader);
  }

  getId(): string | undefined {
    return toText(this.m_entry.id);
  }

  getLogin(): string | undefined {
    return this.m_login;
  }

  setLogin(login: string): void {
    this.m_login = login;
  }

  getPass(): string | undefined {
    return this.m_pass;
  }

  setPass(pass: string): void {
    this.m_pass = pass;
  }

  getSessionId(): string | undefined {
    return this.m_sessionId;
  }

  __setFirstName(firstName: string | undefined): void {
    this.m_entry.firstname = firstName;
  }

  __setLastName(lastName: string | undefined): void {
    this.m_entry.lastname = lastName;
  }

  __setMidName(midName: string | undefined): void {
    this.m_entry.midname = midName;
  }

  __setEmail(email: string | undefined): void {
    this.m_entry.email = email;
  }

  __setMobilePhone(mobilePhone: string | undefined): void {
    this.m_entry.smsphone = mobilePhone;
  }

  __setWorkPhone(workPhone: string | undefined): void {
    this.m_entry.workphone = workPhone;
  }

  __setCompany(company: string | undefined): void {
    this.m_entry.company = company;
  }

  getContractId(): string | undefined {
    return toText(this.m_entry.contractid?.id);
  }

  getAccountId(): string | undefined {
    return toText(this.m_entry.accountid);
  }

  getCarOnlyProfiling(): boolean {
    return this.m_entry.caronlyprofiling === 'True';
  }

  setCarOnlyProfiling(carOnlyProfiling: boolean): void {
    this.m_entry.caronlyprofiling = carOnlyProfiling ? 'True' : 'False';
  }

  getPolicyAccepted(): boolean {
    return this.m_entry.policyaccepted === 'True';
  }

  setPolicyAccepted(policyAccepted: boolean): void {
    this.m_entry.policyaccepted = policyAccepted ? 'True' : 'False';
  }

  getTrackersImei(): string[] {
    return this.m_trackersImei;
  }

  getSubUsers(): HashTable<User> {
    return this.m_subUsers;
  }

  __setSubUsers(subUsers: HashTable<User>): void {
    this.m_subUsers = subUsers;
  }

  getRateManager(): IRateManager {
    return this.m_rateManager;
  }

  setParams({ rateManager }: { rateManager?: IRateManager }): void {
    if (rateManager) this.m_rateManager = rateManager;
  }

  getUserLoader(): UserLoaderCrm {
    return this.m_userLoader;
  }

  createEditor(): UserEditor {
    return new UserEditor(this);
  }

  isFirstLogin(): number {
    return this.m_firstLogin;
  }

  getNeedPasswordChange(): boolean {
    return this.m_needPasswordChange;
  }

  getSessionIsExpired(): boolean {
    if (this.m_signInTime === undefined) return false;
    return elapsed() - this.m_signInTime >= User.USER_SESSION_EXPIRE_PIN_TIMEOUT;
  }

  checkAuthorized(): Outcome<[]> {
    return this.m_authorized.promise();
  }

  checkFirstLogin(): Outcome<[], []> {
    return this.m_firstLoginKnown.promise();
  }

  checkLoaded(): Outcome<[event: undefined, update: AccountUpdate]> {
    return this.m_loaded.promise();
  }

  checkSubUsersLoaded(): Outcome<[reply: SubUsersReply], []> {
    return this.m_subUsersLoaded.promise();
  }

  authorize(params?: SignInParams): Outcome<[reply: LoginReply], RequestFailure | []> {
    if (!params && this.m_signIn?.state() === 'pending') return this.m_signIn;
    const signIn = this.m_userLoader.authorize(params);
    this.m_signIn = signIn;
    return signIn
      .done((reply) => this.onAuthorized(reply))
      .fail((...failure) => {
        if (!isCancelled(failure)) this.trigger(UserEvent.AUTHORIZATION_FAILED);
      });
  }

  load(): Outcome<[reply: AccountInfoReply], RequestFailure | []> {
    const load = this.m_userLoader.load();
    if (load === this.m_load) return load;
    this.m_load = load;
    return load
      .done((reply) => this.onLoaded(reply))
      .fail((...failure) => {
        if (!isCancelled(failure)) this.trigger(UserEvent.UPDATE_FAILED, { data: failure });
      });
  }

  logout(reloadPage?: boolean, lastRequests?: readonly Outcome[]): Outcome {
    const ended = this.m_userLoader.logout(reloadPage, lastRequests);
    this.release();
    return ended;
  }

  release(): void {
    this.stopCheckExpireSession();
    cancel(this.m_loadTimer);
    this.m_userLoader.cancel();
    this.m_sessionId = undefined;
  }

  startCheckExpireSession(): void {
    this.m_sessionCheck.start();
  }

  stopCheckExpireSession(): void {
    this.m_sessionCheck.stop();
  }

  /** Checks the session now. */
  loadCheckExpireSession(): void {
    this.m_sessionCheck.callNow();
  }

  loadBalance(): Request<{ balance?: string }> {
    return this.m_userLoader.loadBalance().done(({ balance }) => {
      this.m_entry.balance = balance;
    });
  }

  loadSubUsers(reload = false): Outcome<[reply: SubUsersReply], []> {
    const state = this.m_subUsersLoaded.state();
    if (state === 'resolved' && !reload) return this.m_subUsersLoaded.promise();
    if (state !== 'pending') this.m_subUsersLoaded = new Deferred();
    const loaded = this.m_subUsersLoaded;
    const sessionId = this.m_sessionId;
    whileWanted(this.m_userLoader.loadSubUsers(), () => sessionId === this.m_sessionId)
      .done((reply) => {
        this.__setSubUsers(this.readSubUsers(reply));
        loaded.resolve(reply);
      })
      .fail(() => loaded.reject());
    return loaded.promise();
  }

  /** Asks for an account for a customer of a phone network. */
  register({
    operatorKey = consts.OPERATOR_KEY ?? '',
    operatorId = consts.OPERATOR_ID ?? '',
    phoneNumber,
  }: Registration): Outcome<unknown[], RequestFailure> {
    return makeCheckSum(operatorKey, operatorId, phoneNumber).then((CheckSum) => {
      const data = { RegType: 0, Login: phoneNumber, OperatorId: operatorId, CheckSum };
      return hvAjax(accountUrls.USER_REGISTRATION_URL, { data });
    }) as Outcome<unknown[], RequestFailure>;
  }

  /** Goes on where the server wants this session to be continued, if this deployment follows it. */
  tryAutoRedirect({ url, sessionid }: LoginReply): 'redirected' | 'disabled' | 'no' {
    if (!url) return 'no';
    if (!consts.USER_AUTO_REDIRECT || !/^https?:/i.test(url)) return 'disabled';
    navigate(UrlUtils.addUrlParams({ sessionid }, url));
    return 'redirected';
  }

  restorePasswordByImei({ imei }: { imei?: string } = {}): Outcome<unknown[], RequestFailure> {
    const data = { imei: imei ?? appDomain.app.getDeviceInfo().imei };
    return hvAjax(accountUrls.PASSWORD_RESTORE_URL, { data });
  }

  restorePasswordByLogin({ login }: { login: string }): Outcome<unknown[], RequestFailure> {
    return hvAjax(accountUrls.PASSWORD_RESTORE_URL, { data: { login } });
  }

  loadFromData({ user, trackers }: { user?: Partial<UserEntry>; trackers?: Listed<TrackerEntry> }): void {
    this.m_entry = { ...user };
    this.m_login = user?.login;
    this.m_trackersImei = toList(trackers).map(({ imei }) => imei);
  }

  private onAuthorized(reply: LoginReply): void {
    this.m_sessionId = reply.sessionid;
    this.m_firstLogin = Number.parseInt(reply.IsFirstLogin ?? '', 10) || 0;
    this.m_needPasswordChange = isTrue(reply.needpasswordchange);
    pointAtDataServer(reply);
    this.m_signInTime = elapsed();
    if (reply.Login) this.m_login = reply.Login;
    this.m_authorized.resolve();
    this.trigger(UserEvent.AUTHORIZED);
    // Whoever waits for the sign-in can attach to the load first, or has signed out again.
    const isToLoad = this.m_sessionId && this.m_userLoader.getLoadAfterAuthorize();
    if (isToLoad) this.m_loadTimer = after(1, () => this.load());
  }

  private onLoaded(reply: AccountInfoReply): void {
    this.loadFromData(reply);
    // Before anybody hears of the load: a listener may sign out.
    this.stopCheckExpireSession();
    this.startCheckExpireSession();
    if (this.m_firstLogin) this.m_firstLoginKnown.resolve();
    else this.m_firstLoginKnown.reject();
    const update: AccountUpdate = { data: reply };
    // Managers that are made later begin with the account as it is then.
    if (this.m_loaded.state() !== 'pending') this.m_loaded = new Deferred();
    this.m_loaded.resolve(undefined, update);
    this.trigger(UserEvent.UPDATED, update);
    this.trigger(UserEvent.MANAGERS_UPDATED);
    this.trigger(UserEvent.BALANCE_UPDATED);
  }

  private checkSession(): void {
    const sessionid = this.m_sessionId;
    // Who has no connection has not lost his session: the next check decides.
    hvAjax(accountUrls.USER_CHECK_SESSION, { data: { sessionid } }).fail((_, kind) => {
      if (kind === 'error' && sessionid === this.m_sessionId) this.trigger(UserEvent.SESSION_FAILED);
    });
  }

  /** A sub-user who was there before stays the same object. */
  private readSubUsers(reply: SubUsersReply): HashTable<User> {
    const subUsers = new HashTable<User>();
    for (const entry of toList(reply.user)) {
      const subUser = this.m_subUsers.getItem(entry.id) ?? new User();
      subUser.loadFromData(entry);
      subUsers.addItem(entry.id, subUser);
    }
    return subUsers;
  }
}

const toText = (id: string | number | null | undefined): string | undefined =>
  id === undefined || id === null ? undefined : String(id);

/** Routes, sensors and reports lie on a server of their own; without one they are on the main server. */
function pointAtDataServer({ server, serverurl }: LoginReply): void {
  accountUrls.refreshServerBase();
  if (server) accountUrls.serverSet = server;
  if (serverurl) accountUrls.serverUrl = `${serverurl}/`;
  accountUrls.refresh();
}
