import { resolved } from '#core/base/Deferred';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { UserEvent } from '#core/user/events/UserEvent';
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
