import { consts } from '#core/consts/constants';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { LoginControl as CoreLoginControl } from '#core/ui/sign_in/LoginControl';
import { isVersionServed } from '#core/user/isVersionServed';
import type { LoginReply } from '#core/user/LoginReply';
import { installer } from '#platform/installer';
import { openOutside } from '#platform/outside';
import { settings } from '#platform/settings';

/** The sign-in of this product: leads to a new password, and to a new version when the server asks for one. */
export class LoginControl extends CoreLoginControl {
  static {
    Classes.createClass(LoginControl, 'products.corvane.ui.LoginControl');
  }

  protected override m_passToggleId = 'passInputEye';

  override onCreated(): void {
    super.onCreated();
    this.onTap('forgotButton', this.onForgotButtonClick);
  }

  onForgotButtonClick(): void {
    this.leaveFor('rpSetEmailPage');
  }

  /** A version that is no longer served ends here; one that will not be for long goes on. */
  override onAuthorized(reply: LoginReply): void {
    const isServed = isVersionServed(reply);
    if (isServed) this.onAuthorizeEnd();
    if (reply.needapplicationupdate !== 'True' || reply.appversionstatus === consts.VERSION_STATUS.LIVE)
      return;
    const message: string = reply.appversionmessage || Strings.get('NEED_UPDATE');
    const title: string = Strings.get('NEED_UPDATE_TITLE');
    const uiManager = appDomain.app.getUIManager();
    const answer = isServed
      ? uiManager.confirm(message, title, [Strings.get('UPDATE_BTN_TEXT'), Strings.get('CANCEL')])
      : uiManager.alert(message, title);
    answer.done(() => this.goToMarket());
  }

  /** Where no store has the application, its new version comes from this site. */
  goToMarket(): void {
    if (!openOutside(settings.storePage)) installer.install().catch(() => undefined);
  }
}
