import { ApplicationEvent } from '#core/application/IApplication';
import { Deferred, type Outcome, rejected, resolved, when } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { consts } from '#core/consts/constants';
import { Log } from '#core/debug/Log';
import { hvAjax, type RequestData } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { UserEvent } from '#core/user/events/UserEvent';
import type { IUser } from '#core/user/IUser';
import { after, cancel, type Timer } from '#platform/clock';
import { type PushConnection, type PushOptions, push } from '#platform/push';
import type { IPushManager } from './IPushManager';
import { PushStage } from './PushStage';

/**
 * Registers the phone at each sign-in: at its own push service, which gives it an id, and then, with that
 * id and the session, at the server. What fails is tried again until the user leaves.
 */
export abstract class BasePushManager implements IPushManager {
  static {
    Classes.createClass(BasePushManager, 'core.system.push.BasePushManager');
  }

  static readonly PUSH_RE_REGISTER_TIMEOUT: number = 10_000;

  declare readonly className: string;

  protected m_regId?: string;
  protected m_push?: PushConnection;

  private readonly m_service = new PushStage();
  private readonly m_crm = new PushStage();
  private m_registered?: Deferred<[]>;
  private m_reRegisterTimer?: Timer;
  private m_user!: IUser;
  /** The session that the server last got an id for. */
  private m_sessionId?: string;
  private readonly m_onAuthorized = () => void this.register();

  constructor() {
    appDomain.app
      .on(ApplicationEvent.APP_CHANGE_USER, () => this.onAppChangeUser())
      .on<Outcome[]>(ApplicationEvent.APP_EXIT, (_, lastRequests) => this.onAppExit(lastRequests));
    this.followUser();
    if (this.m_user.getSessionId()) this.register();
  }

  getRegId(): string | undefined {
    return this.m_regId;
  }

  register(): Outcome<[]> {
    this.stopReRegisterTimer();
    this.m_registered ??= new Deferred();
    const registered = this.m_registered;
    if (!this.m_user.getSessionId()) return registered.promise();
    this.log('Start registering');
    this.serviceRegister()
      .done(() => {
        // Not the id: whoever knows it can reach the phone.
        this.log('Service registered');
        this.registerSession(registered);
      })
      .fail((message) => {
        this.log(`Service registration failed, ${message}`);
        this.startReRegisterTimer();
      });
    return registered.promise();
  }

  unRegister(): Outcome {
    this.stopReRegisterTimer();
    return when(
      this.serviceUnRegister()
        .done(() => this.log('Service unRegistered'))
        .fail((error) => this.log(`Service unRegistration failed, ${error}`)),
      this.crmUnRegister()
        .done(() => this.log('Crm unRegistered'))
        .fail((_, __, code) => this.log(`Crm unRegistration failed, ${code}`)),
    );
  }

  serviceRegister(): Outcome<[], unknown[]> {
    return this.m_service.register(() => this.doServiceRegister());
  }

  serviceUnRegister(): Outcome {
    return this.m_service.unRegister(() => this.doServiceUnRegister());
  }

  crmRegister(): Outcome<[], unknown[]> {
    return this.m_crm.register(() => this.doCrmRegister());
  }

  crmUnRegister(): Outcome {
    return this.m_crm.unRegister(() => this.doCrmUnRegister());
  }

  /** What this kind of phone is told when its push service starts. */
  protected abstract getOptions(): PushOptions;

  /** What the server gets besides the session and the phone. */
  protected getServerFields(): RequestData {
    return { regID: this.m_regId };
  }

  protected doServiceRegister(): Outcome<[], [message: string]> {
    const registered = new Deferred<[], [message: string]>();
    try {
      this.m_push = push.start(this.getOptions());
    } catch (error) {
      return this.onStartFailed((error as Error).message);
    }
    this.m_push.onRegistration((id) => {
      this.m_regId = id;
      registered.resolve();
    });
    this.m_push.onError((message) => registered.reject(message));
    return registered.promise();
  }

  protected onStartFailed(message: string): Outcome<[], [message: string]> {
    return rejected(message);
  }

  protected doServiceUnRegister(): Outcome {
    if (!this.m_push) return resolved();
    const unregistered = this.m_push.unregister();
    this.m_push.unsubscribe();
    this.m_push.clearAllNotifications();
    return fromPromise(unregistered);
  }

  protected doCrmRegister(): Outcome<unknown[], [code?: string | number]> {
    this.m_sessionId = this.m_user.getSessionId();
    const data = this.describe(this.m_sessionId, { uid: appDomain.app.getDeviceInfo().imei });
    const registered = new Deferred<[], [code?: string | number]>();
    hvAjax(urls.PUSH_REGISTER_URL, { type: 'POST', data })
      .done(() => registered.resolve())
      .fail((_, __, code) => registered.reject(code));
    return registered.promise();
  }

  /** Takes back what the server was last told, once. */
  protected doCrmUnRegister(): Outcome {
    const sessionid = this.m_sessionId;
    this.m_sessionId = undefined;
    if (!sessionid) return resolved();
    return hvAjax(urls.PUSH_UNREGISTER_URL, { data: this.describe(sessionid) });
  }

  /** The fields stand in the order in which the server knows them. */
  private describe(sessionid: string | undefined, phone?: RequestData): RequestData {
    const application = { applicationkey: consts.APP_KEY, platform: 'android' };
    return { sessionid, ...application, ...phone, ...this.getServerFields() };
  }

  /** The session, which the server needs to forget the phone, lasts until this request has ended. */
  protected onAppExit(lastRequests: Outcome[]): void {
    lastRequests.push(this.doCrmUnRegister());
  }

  /** The phone's own registration stays for the next user. */
  private onAppChangeUser(): void {
    this.stopReRegisterTimer();
    this.doCrmUnRegister();
    this.m_crm.reset();
    this.m_registered = undefined;
    this.followUser();
  }

  private followUser(): void {
    this.m_user?.off(UserEvent.AUTHORIZED, this.m_onAuthorized);
    this.m_user = appDomain.app.getUser();
    this.m_user.on(UserEvent.AUTHORIZED, this.m_onAuthorized);
  }

  /** The user may have left while the phone's push service was thinking. */
  private registerSession(registered: Deferred<[]>): void {
    if (!this.m_user.getSessionId()) return;
    this.crmRegister()
      .done(() => {
        this.log('Crm registered');
        registered.resolve();
      })
      .fail((code) => {
        this.log(`Crm registration failed, ${code}`);
        this.startReRegisterTimer();
      });
  }

  private startReRegisterTimer(): void {
    cancel(this.m_reRegisterTimer);
    this.m_reRegisterTimer = after(BasePushManager.PUSH_RE_REGISTER_TIMEOUT, () => this.register());
  }

  private stopReRegisterTimer(): void {
    cancel(this.m_reRegisterTimer);
  }

  private log(message: string): void {
    Log.info(`${this.className}: ${message}`);
  }
}
