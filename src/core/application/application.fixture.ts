import { commands } from 'vitest/browser';
import { resolved } from '#core/base/Deferred';
import { urls } from '#core/net/urls';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { UserEvent } from '#core/user/events/UserEvent';
import { loadSettings } from '#platform/settings';
import { BaseApplication } from './BaseApplication';
import type { UserChangeOptions } from './UserChangeOptions';
import '#core/rates/RateManager';
import '#core/resources/defaultStrings';
import '#core/resources/localeTables';
import '#core/trackers/TrackerManager';

/** Shows nothing, and says yes to every question. */
export class SilentUIManager {
  static {
    Classes.createClass(SilentUIManager, 'core.ui.UIManager');
  }

  construct(): void {}
  setParams(): void {}
  updateControls(): void {}
  renewPages(): void {}
  alert = () => resolved();
  confirm = () => resolved();
}

/** The least that a product adds. */
export class SmallApplication extends BaseApplication {
  static {
    Classes.createClass(SmallApplication, 'core.application.Application');
  }

  protected override doInit(): void {
    super.doInit();
    this.setCreated();
  }

  protected override doInitManagers(options?: UserChangeOptions): void {
    super.doInitManagers(options);
    this.m_user.getUserLoader().setLoadAfterAuthorize(true);
  }
}

/** A service of the test's own, and a phone that remembers nothing. */
export async function startService(): Promise<string> {
  localStorage.clear();
  for (const key of LocalStorage.CREDENTIAL_KEYS) new LocalStorage().removeItem(key);
  const service = await commands.startService();
  await loadSettings(`${service}settings.json`);
  return service;
}

/** Starts the application without screens, as a page does that was just opened. */
export async function startWithoutScreens(): Promise<BaseApplication> {
  urls.reset();
  BaseApplication.start();
  await appDomain.app.checkCreated();
  return appDomain.app as unknown as BaseApplication;
}

/** Signs in, as the last time where no login is given, and waits for the account. */
export async function signInWithoutScreens(login?: string): Promise<void> {
  const user = appDomain.app.getUser();
  const loaded = new Promise((resolve) => user.on(UserEvent.UPDATED, resolve));
  await user.authorize(login ? { login, pass: 'Lighthouse7' } : undefined);
  await loaded;
}
