import { ApplicationEvent } from '#core/application/IApplication';
import { type Outcome, resolved } from '#core/base/Deferred';
import { isCancelled } from '#core/net/cancelled';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { Page } from '#core/ui/common/Page';
import { tellUser } from '#core/ui/common/tellUser';
import type { AuthorizationOutcome, ILoginControl } from '#core/ui/sign_in/ILoginControl';

/**
 * The page on which every run and every change of user begins. It signs in by itself as far as it can, and
 * tells what went wrong.
 */
export class Login extends Page {
  static {
    Classes.createClass(Login, 'products.corvane.ui.Login');
  }

  protected override m_isPushInHistory = false;
  protected override m_isBackAllow = false;

  private m_isBusy = false;

  override onCreated(): void {
    super.onCreated();
    this.getLoginControl()
      .on(UIEvents.BEGIN_AUTHORIZATION, () => this.setBusy(true))
      .on(UIEvents.END_AUTHORIZATION, (_, outcome: AuthorizationOutcome) => this.onEndAuthorization(outcome))
      .on(UIEvents.BEGIN_USER_LOAD, () => this.setBusy(true))
      .on(UIEvents.END_USER_LOAD, (_, { success }: { success: boolean }) => this.onEndUserLoad(success));
    appDomain.app.on(ApplicationEvent.APP_CHANGE_USER, () => this.onUserChanged());
  }

  /** On a small phone the last user may have left the page scrolled. */
  override onShow(): void {
    this.m_$dom.scrollTop(0);
  }

  override doActivate(): Outcome {
    // Whoever signs in here does not return to what came before.
    this.getPageContainer()?.closeWayBack();
    this.getLoginControl().authorize();
    return resolved();
  }

  private onUserChanged(): void {
    // What was under way for the last user never ends.
    this.setBusy(false);
    // A page that stands already does not open anew, where it signs in. Who has a session goes on by himself.
    if (this.isSeen() && !appDomain.app.getUser().getSessionId()) this.getLoginControl().authorize();
  }

  private onEndAuthorization(outcome: AuthorizationOutcome): void {
    this.setBusy(false);
    if (outcome.success) {
      if (!appDomain.app.getUser().getUserLoader().getLoadAfterAuthorize()) this.goToPage();
    } else if (outcome.needUpdate || !isCancelled(outcome.args)) {
      tellUser(outcome.isHttpError ? 'INTERNET_ERROR' : 'LOGIN_ERROR', 'ERROR');
    }
  }

  private onEndUserLoad(success: boolean): void {
    if (success && !appDomain.app.getUser().getNeedPasswordChange()) {
      // Browsers ask once for a module that they could not get: the page has to be loaded anew.
      appDomain.app
        .getUIManager()
        .loadPages()
        .fail(() => appDomain.tellStartFailed());
      this.leave();
      return;
    }
    this.setBusy(false);
    if (!success) tellUser('USER_LOAD_ERROR', 'ERROR');
  }

  /**
   * Leaves the choice of the next page to the page flow, unless the user has gone elsewhere meanwhile. He has
   * to wait until that page stands.
   */
  private leave(): void {
    const pages = this.getPageContainer()!;
    const onPageChange = () => {
      pages.removeCBPageChange(onPageChange);
      this.setBusy(false);
    };
    if (this.isSeen() && this.goToPage()) pages.addCBPageChange(onPageChange);
    else this.setBusy(false);
  }

  /** A sign-in that was stopped on the way ends with the next one. */
  private setBusy(isBusy: boolean): void {
    if (isBusy === this.m_isBusy) return;
    this.m_isBusy = isBusy;
    if (isBusy) this.showSpinner();
    else this.hideSpinner();
  }

  private getLoginControl(): BaseUIControl & ILoginControl {
    return this.ui<BaseUIControl & ILoginControl>('loginControl')!;
  }
}

export type ILogin = Login;
