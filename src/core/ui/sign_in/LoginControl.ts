import { ApplicationEvent } from '#core/application/IApplication';
import { isCancelled, isOutage } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { openPrivacyAgreement } from '#core/ui/common/openPrivacyAgreement';
import { showPassword } from '#core/ui/common/showPassword';
import type { TextInput } from '#core/ui/common/TextInput';
import { UserEvent } from '#core/user/events/UserEvent';
import type { IUser } from '#core/user/IUser';
import type { SignInParams } from '#core/user/IUserLoader';
import { isGuest } from '#core/user/isGuest';
import type { LoginReply } from '#core/user/LoginReply';
import { takeHandedOver } from '#platform/address';
import type { AuthorizationOutcome, ILoginControl } from './ILoginControl';

const COOKIES_KEY = 'cookiesReaded';

/**
 * Signs the user in with what he types, or with what is remembered of the last time. It tells its page of
 * each step; which page comes next is decided there.
 */
export class LoginControl extends BaseUIControl implements ILoginControl {
  static {
    Classes.createClass(LoginControl, 'core.ui.LoginControl');
  }

  /** The notice on cookies stands anywhere in the document. */
  static readonly COOKIES_CLOSE_BUTTON = 'cookiesCloseButton';
  static readonly COOKIES_CLOSE_BLOCK = 'cookiesCloseBlock';
  static readonly COOKIES_LINK = 'descriptionCookieLink';

  /** What shows and hides the password. */
  protected m_passToggleId = 'customCheckbox';

  private m_storage!: LocalStorage;
  private m_isAuthorizing = false;
  private m_nextSignIn?: SignInParams;
  /** The password in the field was not typed there. */
  private m_isPassFilledIn = false;
  /** The user whose account is awaited. */
  private m_loadingUser?: IUser;
  private readonly m_onAppChangeUser = () => this.onAppChangeUser();
  private readonly m_onUserLoaded = () => this.onUserLoaded();
  private readonly m_onUserLoadFailed = () => this.onUserLoadFailed();

  override onCreated(): void {
    super.onCreated();
    this.m_storage = LocalStorage.createTaggedStorage(this.getId() ?? '');
    this.initSignIn();
    this.onTap('passwordExpiredButton', this.onPasswordExpiredClick);
    this.onTap(this.m_passToggleId, this.onShowPass);
    this.onTap('privacyLink', openPrivacyAgreement);
    this.ui(LoginControl.COOKIES_CLOSE_BUTTON, true)?.on('vclick', () => this.onClickCookiesCloseButton());
    this.ui(LoginControl.COOKIES_LINK, true)?.on('vclick', openPrivacyAgreement);
    this.checkCookiesDescriptionIsRead();
    appDomain.app.on(ApplicationEvent.APP_CHANGE_USER, this.m_onAppChangeUser);
  }

  override remove(): void {
    super.remove();
    this.clearBinding();
    appDomain.app.off(ApplicationEvent.APP_CHANGE_USER, this.m_onAppChangeUser);
  }

  /** What the next sign-in uses that begins by itself, in the place of what is remembered. */
  setNextSignIn(params: SignInParams): void {
    this.m_nextSignIn = params;
  }

  authorize(params = this.m_nextSignIn): boolean {
    if (this.m_isAuthorizing) return false;
    this.m_nextSignIn = undefined;
    const { app } = appDomain;
    const uiManager = app.getUIManager();
    if (app.getLocalStorage().getItem('pinEnabled') === 'false') uiManager.disablePinPermanently();
    else uiManager.enablePinPermanently();

    const user = app.getUser();
    const used = params ?? this.takeAddress();
    const loader = user.getUserLoader();
    if (!used && !loader.getCacheParams().loginPassExists) return false;
    this.m_isAuthorizing = true;
    this.showPasswordExpired(false);
    this.trigger(UIEvents.BEGIN_AUTHORIZATION);
    const signIn = user.authorize(used);
    if (!used?.url) this.fillIn(used?.login ?? user.getLogin(), used?.pass ?? user.getPass());
    for (const field of this.getFields()) field.getInput().blur();
    signIn
      .always(() => {
        this.m_isAuthorizing = false;
      })
      .done((reply) => this.onAuthorized(reply))
      .fail((...failure) => {
        if (isOutage(failure) && (used?.url || loader.getIsGuest())) {
          this.offerRetry(used);
          return;
        }
        // A session that was handed over may be gone: the phone's own user goes on without it.
        const goesOn = used?.url && !isCancelled(failure) && this.authorize();
        if (!goesOn) this.onAuthorizeFailed(failure);
      });
    return true;
  }

  onEnterButtonClick(): void {
    // His account is on its way, or the next page.
    if (this.m_loadingUser === appDomain.app.getUser() || !this.isSeen()) return;
    const fields = this.getFields();
    const [login, pass] = fields.map((field) => field.getText());
    // Phones write a blank after a word that they complete.
    if (login && pass) this.authorize({ login: login.trim(), pass });
    else fields[login ? 1 : 0].focus();
  }

  onPasswordExpiredClick(): void {
    this.leaveFor();
  }

  /** Opens a page that may still be on its way. Without an id the page flow decides. */
  protected leaveFor(pageId?: string): void {
    const page = this.getParentPage();
    page?.showSpinner();
    appDomain.app
      .getUIManager()
      .loadPages()
      .always(() => page?.hideSpinner())
      .done(() => this.findPageContainer()?.setActivePageId(pageId))
      .fail(() => appDomain.tellStartFailed());
  }

  onShowPass(): void {
    const $input = this.jq('passInput');
    showPassword($input, this.jq(this.m_passToggleId), $input.attr('type') === 'password');
  }

  /** Whoever finds the form later can neither read the password nor use it. */
  hidePass(): void {
    this.fillInPass('');
  }

  onAuthorized(reply: LoginReply): void {
    if (reply.needapplicationupdate !== 'True') this.onAuthorizeEnd();
    else this.endAuthorization({ success: false, isHttpError: false, needUpdate: true, args: reply });
  }

  onAuthorizeFailed(failure: RequestFailure | []): void {
    this.endAuthorization({ success: false, isHttpError: failure[1] === 'httpError', args: failure });
  }

  onAuthorizeEnd(): void {
    this.endAuthorization({ success: true });
    const user = appDomain.app.getUser();
    if (!user.getUserLoader().getLoadAfterAuthorize()) return;
    this.clearBinding();
    user
      .on(UserEvent.MANAGERS_UPDATED, this.m_onUserLoaded)
      .on(UserEvent.UPDATE_FAILED, this.m_onUserLoadFailed);
    this.m_loadingUser = user;
    this.trigger(UIEvents.BEGIN_USER_LOAD);
  }

  onUserLoaded(): void {
    this.clearBinding();
    this.showPasswordExpired(appDomain.app.getUser().getNeedPasswordChange());
    this.hidePass();
    this.trigger(UIEvents.END_USER_LOAD, [{ success: true }]);
  }

  onUserLoadFailed(): void {
    this.clearBinding();
    if (isGuest()) this.offerRetry();
    else this.trigger(UIEvents.END_USER_LOAD, [{ success: false }]);
  }

  /** Who has no password can only come again with the session that was handed over. */
  private offerRetry(params: SignInParams = {}): void {
    const user = appDomain.app.getUser();
    appDomain.tellStartFailed(undefined, () => {
      // Nobody can do so in the place of a user who has been signed out.
      if (user === appDomain.app.getUser()) this.authorize(params);
    });
  }

  clearBinding(): void {
    this.m_loadingUser?.off(UserEvent.MANAGERS_UPDATED, this.m_onUserLoaded);
    this.m_loadingUser?.off(UserEvent.UPDATE_FAILED, this.m_onUserLoadFailed);
    this.m_loadingUser = undefined;
  }

  onAppChangeUser(): void {
    this.m_nextSignIn = undefined;
    this.ui<TextInput>('loginInput')!.setText('');
    this.hidePass();
    this.showPasswordExpired(false);
  }

  onClickCookiesCloseButton(): void {
    this.m_storage.setItem(COOKIES_KEY, true);
    this.checkCookiesDescriptionIsRead();
  }

  checkCookiesDescriptionIsRead(): void {
    if (this.m_storage.getItem(COOKIES_KEY))
      this.ui(LoginControl.COOKIES_CLOSE_BLOCK, true)?.setVisible(false);
  }

  /** Binds a tap on a child, where the template has it. */
  protected onTap(id: string, job: (this: this) => void): void {
    this.jq(id).on('vclick', () => job.call(this));
  }

  private initSignIn(): void {
    const $form = this.jq('loginForm').on('submit', (event) => {
      event.preventDefault();
      this.onEnterButtonClick();
    });
    // Else the remembered password could be read behind one typed letter, or used for another login.
    this.ui('passInput')!.on('beforeinput', () => this.hideFilledInPass());
    this.ui('loginInput')!.on('input change', () => this.hideFilledInPass());
    if ($form.length) return;
    this.onTap('enterButton', this.onEnterButtonClick);
    for (const field of this.getFields()) {
      field.on('keydown', ({ key }) => {
        if (key === 'Enter' && !this.ui('enterButton')!.getDisabled()) this.onEnterButtonClick();
      });
    }
  }

  private takeAddress(): SignInParams | undefined {
    const url = takeHandedOver();
    return url ? { url } : undefined;
  }

  private fillIn(login = '', pass = ''): void {
    const [loginInput, passInput] = this.getFields();
    loginInput.setText(login);
    if (passInput.getText() !== pass) this.fillInPass(pass);
  }

  /** Only a password that was typed here can be shown. */
  private fillInPass(pass: string): void {
    const [, passInput] = this.getFields();
    passInput.setText(pass);
    this.m_isPassFilledIn = pass !== '';
    showPassword(passInput.get$Dom(), this.jq(this.m_passToggleId).toggle(!pass), false);
  }

  private hideFilledInPass(): void {
    if (this.m_isPassFilledIn) this.hidePass();
  }

  private showPasswordExpired(isExpired: boolean): void {
    this.ui('passwordExpiredWindow')?.setVisible(isExpired);
  }

  private endAuthorization(outcome: AuthorizationOutcome): void {
    this.trigger(UIEvents.END_AUTHORIZATION, [outcome]);
  }

  private getFields(): TextInput[] {
    return ['loginInput', 'passInput'].map((id) => this.ui<TextInput>(id)!);
  }
}
