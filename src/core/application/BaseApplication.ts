import { Deferred, type Outcome, resolved, when } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { consts } from '#core/consts/constants';
import { Log } from '#core/debug/Log';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IRateManager } from '#core/rates/IRateManager';
import { RateManager } from '#core/rates/RateManager';
import type { ImageTable } from '#core/resources/IImageTileset';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { type Constructable, create } from '#core/system/create';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { TrackerManager } from '#core/trackers/TrackerManager';
import type { IUIManager } from '#core/ui/common/IUIManager';
import type { AccountInfoReply } from '#core/user/AccountInfoReply';
import type { OwnedManager } from '#core/user/OwnedManager';
import { PinManager } from '#core/user/PinManager';
import { User } from '#core/user/User';
import { DeviceInfo } from '#core/utils/DeviceInfo';
import { UrlUtils } from '#core/utils/UrlUtils';
import { navigate } from '#platform/address';
import { after } from '#platform/clock';
import { close, onDeviceReady, onDocumentReady, toBackground } from '#platform/lifecycle';
import { checkVersion, loadVersion, type VersionRecord } from './checkVersion';
import { ApplicationEvent, type IApplication } from './IApplication';
import { loadTexts } from './loadTexts';
import { CURRENT_LANGUAGE_KEY, getLocale, getLocaleLang, getLocaleRegion, getNearestLocale } from './locale';
import type { UserChangeOptions } from './UserChangeOptions';
import version from './version.json';

declare module '#core/system/appDomain' {
  interface AppDomain {
    /** The pictures of a colour theme, such as "imagesDark". */
    [theme: `images${string}`]: ImageTable | undefined;
  }
}

/** How each manager is made, by the name of its getter. */
export type ManagerMakers = {
  [Getter in keyof IApplication]?: IApplication[Getter] extends (() => infer Manager) | undefined
    ? () => NonNullable<Manager> & OwnedManager
    : never;
};

export type LastingMakers = {
  [Getter in keyof IApplication]?: IApplication[Getter] extends (() => infer Manager) | undefined
    ? () => NonNullable<Manager>
    : never;
};

const CURRENT_COLOR_KEY = 'currentColor';

/** Milliseconds in which listeners can finish before the application is out of sight, or gone. */
const MINIMIZE_DELAY = 100;
const EXIT_DELAY = 1000;

/**
 * Starts the application, owns its managers and exchanges the user. The product's own application object
 * derives from this, adds its managers and says that the application is created.
 */
export abstract class BaseApplication extends Observable {
  static {
    Classes.createClass(BaseApplication, 'core.application.BaseApplication');
  }

  protected m_uiManager!: IUIManager;
  protected m_pinManager!: PinManager;
  protected m_user!: User;
  protected m_rateManager!: IRateManager;
  protected m_trackerManager!: ITrackerManager;

  private readonly m_deviceInfo = new DeviceInfo();
  private readonly m_localStorage = new LocalStorage();
  private readonly m_created = new Deferred<[]>();
  /** The managers of the present user. */
  private m_owned: OwnedManager[] = [];
  private m_versionName?: string;
  private m_versionCode?: string;

  /** Makes the application object as soon as the phone is ready for it. */
  static start(): void {
    onDocumentReady(() =>
      onDeviceReady(() => {
        const Application = appDomain.findClass('application.Application') as new () => IApplication;
        appDomain.app = new Application();
      }),
    );
  }

  constructor() {
    super();
    Log.setLevel(Log.LEVEL_INFO);
    this.m_created.done(() => this.onCreated());
    // Later, so that whatever is made now finds the application object in its place.
    after(1, () => this.init());
  }

  /** Nothing tells the first run from others. */
  getFirstRun(): boolean {
    return false;
  }

  getDeviceInfo(): DeviceInfo {
    return this.m_deviceInfo;
  }

  getAppPath(): string {
    return 'corvane/';
  }

  getVersionName(): string | undefined {
    return this.m_versionName;
  }

  getVersionCode(): string | undefined {
    return this.m_versionCode;
  }

  getUIManager(): IUIManager {
    return this.m_uiManager;
  }

  getLocalStorage(): LocalStorage {
    return this.m_localStorage;
  }

  getPinManager(): PinManager {
    return this.m_pinManager;
  }

  getUser(): User {
    return this.m_user;
  }

  getRateManager(): IRateManager {
    return this.m_rateManager;
  }

  getTrackerManager(): ITrackerManager {
    return this.m_trackerManager;
  }

  checkCreated(): Outcome<[]> {
    return this.m_created.promise();
  }

  getLang(): string {
    return this.getLocale().slice(0, 2);
  }

  getLocale(): string {
    return getLocale();
  }

  getNearestLocale(locale?: string, offered?: readonly string[]): string {
    return getNearestLocale(locale, offered);
  }

  getLocaleLang(locale: string): string {
    return getLocaleLang(locale);
  }

  getLocaleRegion(locale: string): string | undefined {
    return getLocaleRegion(locale);
  }

  /** Remembers the user's language and starts again in it. */
  setLocale(locale: string): void {
    this.m_localStorage.setItem(CURRENT_LANGUAGE_KEY, locale);
    if (!consts.UPDATE_LANGUAGE_WITHOUT_CRUTCH) navigate(UrlUtils.addUrlParams({ locale }));
    else loadTexts(locale).done(() => this.m_uiManager.updateControls());
  }

  getColorTheme(): string | undefined {
    return this.m_localStorage.getItem(CURRENT_COLOR_KEY) ?? undefined;
  }

  onChangeColorTheme(name: string): void {
    for (const link of document.querySelectorAll<HTMLLinkElement>('link[href*="_Theme.css"]')) {
      link.disabled = !link.href.includes(`${name}_Theme.css`);
    }
    appDomain.images = appDomain[`images${name}`] ?? appDomain.images;
    this.m_localStorage.setItem(CURRENT_COLOR_KEY, name);
  }

  /** Applies the colours that the user has chosen, or those of the deployment. */
  initColorTheme(): void {
    const theme = this.getColorTheme() ?? consts.DEFAULT_THEME;
    if (theme) this.onChangeColorTheme(theme);
  }

  /** Offers the user a newer version, if there is one; `showAlerts` also tells him that there is none. */
  checkVersion(showAlerts = false): Outcome<[VersionRecord], RequestFailure> {
    return checkVersion(this.loadVersion(), showAlerts);
  }

  loadVersion(): Outcome<[VersionRecord], RequestFailure> {
    return loadVersion();
  }

  minimize(): void {
    this.trigger(ApplicationEvent.APP_MINIMIZE);
    after(MINIMIZE_DELAY, toBackground);
  }

  exit(): void {
    this.trigger(ApplicationEvent.APP_EXIT, []);
    after(EXIT_DELAY, close);
  }

  changeUser(options?: UserChangeOptions): void {
    const lastRequests: Outcome[] = [];
    this.trigger(ApplicationEvent.APP_EXIT, lastRequests);
    this.m_user.logout(false, lastRequests);
    this.doInitManagers(options);
    this.trigger(ApplicationEvent.APP_CHANGE_USER);
    this.m_uiManager.renewPages();
  }

  reload(options?: UserChangeOptions): void {
    this.doInitManagers(options);
    this.trigger(ApplicationEvent.APP_CHANGE_USER);
  }

  /**
   * Gives the application object getters of managers that belong to the present user. Each is made at the
   * first call, so that nobody loads or runs what he does not use.
   */
  addManagers(makers: ManagerMakers): void {
    for (const [getter, make] of Object.entries(makers as Record<string, () => OwnedManager>)) {
      let made: OwnedManager | undefined;
      const get = () => {
        if (!made || made.getIsReleased()) {
          made = this.own(make());
          made.setParams({ user: this.m_user, trackerManager: this.m_trackerManager });
        }
        return made;
      };
      Object.assign(this, { [getter]: get });
    }
  }

  /** The same for managers that outlast the user. */
  addLastingManagers(makers: LastingMakers): void {
    for (const [getter, make] of Object.entries(makers as Record<string, () => object>)) {
      let made: object | undefined;
      Object.assign(this, { [getter]: () => (made ??= make()) });
    }
  }

  /** Keeps a manager for the present user, and releases it with him. */
  protected own<T extends OwnedManager>(manager: T): T {
    this.m_owned.push(manager);
    return manager;
  }

  /** The texts and style sheets are there. A derived class makes its own managers after these. */
  protected doInit(): void {
    const UIManager = appDomain.findClass('ui.UIManager') as new () => IUIManager & Constructable;
    this.m_uiManager = create(UIManager);
    this.m_pinManager = new PinManager();
    this.doInitManagers({ keepUserCache: true });
  }

  /** Makes the managers of a user, in the place of those of the one before. A derived class adds its own to them. */
  protected doInitManagers({ createNewUser = true, keepUserCache = false }: UserChangeOptions = {}): void {
    for (const manager of this.m_owned.splice(0)) manager.release();
    if (createNewUser) {
      this.m_user?.release();
      this.m_user = this.doCreateUser();
    }
    const user = this.m_user;
    if (!keepUserCache) user.getUserLoader().clearLoginPassCache();
    user.checkAuthorized().done(() => this.onUserAuthorized());
    user.checkLoaded().done((_, { data }) => this.onUserLoaded(data));
    const rateManager = this.own(new RateManager());
    const trackerManager = this.own(new TrackerManager());
    this.m_rateManager = rateManager;
    this.m_trackerManager = trackerManager;
    // In this order: the tracker manager takes the tariffs from the user.
    user.setParams({ rateManager });
    rateManager.setParams({ user, trackerManager });
    trackerManager.setParams({ user });
    this.m_uiManager.setParams({ user });
  }

  protected doCreateUser(): User {
    return new User(consts.USER_PARAMS);
  }

  /** The present user has signed in. */
  protected onUserAuthorized(): void {}

  /** The present user's account is there. */
  protected onUserLoaded(_account: AccountInfoReply): void {}

  /** A derived class calls it when all its managers stand. */
  protected setCreated(): void {
    this.m_versionName = version.name;
    this.m_versionCode = String(version.code);
    this.m_created.resolve();
  }

  protected onCreated(): void {
    if (consts.CHECK_VERSION) this.checkVersion();
  }

  /** The start waits for what a derived class loads here. */
  protected loadCss(): Outcome<[], []> {
    return resolved();
  }

  protected init(): void {
    this.initColorTheme();
    when(loadTexts(), this.loadCss())
      .done(() => this.doInit())
      .fail(() => appDomain.tellStartFailed());
  }
}
