import { type Outcome, resolved } from '#core/base/Deferred';
import { hvAjax } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { tellUser } from '#core/ui/common/tellUser';
import type { LoginControl } from '#core/ui/sign_in/LoginControl';
import type { SignInParams } from '#core/user/IUserLoader';
import { UrlUtils } from '#core/utils/UrlUtils';
import type { PasswordEditorControl } from './PasswordEditorControl';
import { RestorePage } from './RestorePage';

/**
 * Where a new password is set: for the account that a key has opened, or for the present user when the server
 * asks him for one. Either is signed in with it afterwards.
 */
export class RPSetPassword extends RestorePage {
  static {
    Classes.createClass(RPSetPassword, 'core.ui.restore_password.RPSetPassword');
  }

  // The restored account, for one visit.
  private m_sessionId?: string;
  private m_accountId?: string;
  private m_login?: string;

  setSessionId(sessionId: string): void {
    this.m_sessionId = sessionId;
  }

  setAccountId(accountId: string): void {
    this.m_accountId = accountId;
  }

  setLogin(login: string | undefined): void {
    this.m_login = login;
  }

  /** The history leads here also when there is no account any more to set a password for. */
  protected override getTopic(): unknown {
    return this.m_sessionId || appDomain.app.getUser().getSessionId();
  }

  override doDeactivate(): void {
    this.getForm().clearPasswords();
    this.m_sessionId = undefined;
    this.m_accountId = undefined;
    this.m_login = undefined;
  }

  protected override onBackButtonClick(): void {
    if (this.m_sessionId) super.onBackButtonClick();
    else this.returnTo('loginPage');
  }

  protected override onEnterButtonClick(): void {
    const { app } = appDomain;
    const user = app.getUser();
    const pass = this.getForm().getPassword();
    const [login, accountid, sessionid] = this.m_sessionId
      ? [this.m_login, this.m_accountId, this.m_sessionId]
      : [user.getLogin(), user.getId(), user.getSessionId()];
    // A guest leaves nothing on this phone: his session goes on.
    const isGuest = !this.m_sessionId && user.getUserLoader().getIsGuest();
    const signIn = isGuest ? { url: UrlUtils.addUrlParams({ login, sessionid }) } : { login, pass };
    const update = hvAjax(urls.ACCOUNT_UPDATE, { data: { accountid, userpassword: pass, sessionid } });
    let told: Outcome = resolved();
    // Wherever he is by then, he has to know, and what is remembered of him opens nothing any more.
    update.done(() => {
      if (login && login === user.getLogin()) user.getUserLoader().changeLoginPass(login, pass);
      told = tellUser('EDIT_PASSWORD_SUCCESS', 'SUCCESS');
    });
    this.follow(update, () => told.done(() => this.leaveToSignIn(signIn)));
  }

  private leaveToSignIn(params: SignInParams): void {
    if (!this.isSeen()) return;
    this.ui<LoginControl>('loginControl', true)!.setNextSignIn(params);
    this.goToPage('loginPage');
  }

  protected override getForm(): PasswordEditorControl {
    return this.ui<PasswordEditorControl>('passwordControl')!;
  }
}

export type IRPSetPassword = RPSetPassword;
