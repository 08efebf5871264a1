import { consts } from '#core/consts/constants';
import { hvAjax } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { TextInput } from '#core/ui/common/TextInput';
import type { UserEntry } from '#core/user/AccountInfoReply';
import { NumberValidator } from '#core/validators/NumberValidator';
import { RestorePage } from './RestorePage';
import type { RPSetPassword } from './RPSetPassword';

/** Where the user types the key that was sent to him. It opens a session of his account. */
export class RPSetValidationKey extends RestorePage {
  static {
    Classes.createClass(RPSetValidationKey, 'core.ui.restore_password.RPSetValidationKey');
  }

  /** Where the key was sent, by the server's name for it. */
  private m_contact: { email: string } | { smsphone: string } = { email: '' };

  override onCreated(): void {
    super.onCreated();
    this.getForm().setValidator(new NumberValidator());
  }

  setEmail(email: string): void {
    this.m_contact = { email };
  }

  setPhone(phone: string): void {
    this.m_contact = { smsphone: phone };
  }

  protected override onEnterButtonClick(): void {
    const data = { validationkey: this.getForm().getText(), ...this.m_contact };
    const opened = hvAjax<{ sessionid: string }>(urls.RESTORE_PASSWORD_CHECK_VALIDATION_KEY_URL, { data });
    const loaded = opened.then(({ sessionid }) =>
      hvAjax<{ user: UserEntry }>(urls.USER_LOAD_URL, {
        dataType: 'json',
        data: { sessionid, applicationkey: consts.APP_KEY },
      }).then(({ user }) => ({ sessionid, user })),
    );
    this.follow(loaded, ({ sessionid, user }) =>
      this.leadTo<RPSetPassword>('rpSetPasswordPage', (page) => {
        page.setSessionId(sessionid);
        page.setAccountId(String(user.id));
        page.setLogin(user.login);
      }),
    );
  }

  protected override getForm(): TextInput {
    return this.ui<TextInput>('validationKeyInput')!;
  }
}

export type IRPSetValidationKey = RPSetValidationKey;
