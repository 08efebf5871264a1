import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { IRateManager } from '#core/rates/IRateManager';
import type { ILocalStorage } from '#core/storages/ILocalStorage';
import type { ITracker } from '#core/trackers/ITracker';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUIManager } from '#core/ui/common/IUIManager';
import type { IUser } from '#core/user/IUser';
import type { PinManager } from '#core/user/PinManager';
import type { IDeviceInfo } from '#core/utils/IDeviceInfo';
import type { LastingMakers, ManagerMakers } from './BaseApplication';
import type { UserChangeOptions } from './UserChangeOptions';

/** What the application object tells its listeners. */
export const ApplicationEvent = {
  APP_MINIMIZE: 'APP_MINIMIZE',
  /**
   * The user leaves: his session and his managers still stand. Its data is a list for requests (`Outcome[]`)
   * that need the session: its end waits for them, though not for long.
   */
  APP_EXIT: 'APP_EXIT',
  /** There are new managers, and as a rule a new user: take them again from the application object. */
  APP_CHANGE_USER: 'APP_CHANGE_USER',
  /** Its data is the tracker that is selected now, or null. */
  TRACKER_CHANGED: 'TRACKER_CHANGED',
  /** The application was covered, or is in front again. */
  BACKGROUND_MODE_CHANGED: 'BACKGROUND_MODE_CHANGED',
  UPDATE_BEGIN: 'UPDATE_BEGIN',
  /** Its data tells whether the update was installed. */
  UPDATE_END: 'UPDATE_END',
} as const;

/**
 * The one application object, `appDomain.app`. Every manager and screen takes from it, at the time of the
 * call, what lives beside it. A product that has more to give adds it to this type:
 * `declare module '#core/application/IApplication' { interface IApplication { … } }`.
 */
export interface IApplication extends Observable {
  getFirstRun(): boolean;
  getDeviceInfo(): IDeviceInfo;
  /** The folder below which the application keeps its files. */
  getAppPath(): string;
  getVersionName(): string | undefined;
  getVersionCode(): string | undefined;
  /** Adds getters of managers that belong to the present user, each made at its first call. */
  addManagers(makers: ManagerMakers): void;
  addLastingManagers(makers: LastingMakers): void;
  /** Resolved once every manager stands. */
  checkCreated(): Outcome<[]>;

  getUIManager(): IUIManager;
  getLocalStorage(): ILocalStorage;
  getPinManager(): PinManager;

  // Those of the present user: a change of user replaces them.
  getUser(): IUser;
  getRateManager(): IRateManager;
  getTrackerManager(): ITrackerManager;

  /** The tracker that the user has chosen. */
  getTracker(): ITracker | null;

  /** The language of the user's locale, such as "en". */
  getLang(): string;
  /** The user's own locale, such as "es_AR", whether or not there are texts for it. */
  getLocale(): string;
  /** The offered locale that serves a locale best. */
  getNearestLocale(locale?: string, offered?: readonly string[]): string;
  setLocale(locale: string): void;

  getColorTheme(): string | undefined;
  onChangeColorTheme(name: string): void;

  checkVersion(showAlerts?: boolean): Outcome;
  minimize(): void;
  exit(): void;
  /** Signs the user out and starts again with a new one. */
  changeUser(options?: UserChangeOptions): void;
  /** Makes the user's managers anew without signing him out. */
  reload(options?: UserChangeOptions): void;
}

declare module '#core/system/appDomain' {
  interface AppDomain {
    app: IApplication;
  }
}
