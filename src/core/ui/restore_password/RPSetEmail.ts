import { Classes } from '#core/system/Classes';
import type { TextInput } from '#core/ui/common/TextInput';
import { ServerSelector } from '#core/user/ServerSelector';
import { EmailValidator } from '#core/validators/EmailValidator';
import { RestorePage } from './RestorePage';
import type { RPSetValidationKey } from './RPSetValidationKey';

/** Where somebody who forgot his password has a key sent to his e-mail address. */
export class RPSetEmail extends RestorePage {
  static {
    Classes.createClass(RPSetEmail, 'core.ui.restore_password.RPSetEmail');
  }

  override onCreated(): void {
    super.onCreated();
    this.getForm().setValidator(new EmailValidator());
    this.ui('toRPPhone')!.on('vclick', () => this.goToPage('rpSetPhonePage'));
  }

  protected override onBackButtonClick(): void {
    this.returnTo('loginPage');
  }

  protected override onEnterButtonClick(): void {
    const email = this.getForm().getText();
    this.follow(new ServerSelector().passwordRecoverViaEmailStart(email), () =>
      this.leadTo<RPSetValidationKey>('rpSetValidationKeyPage', (page) => page.setEmail(email)),
    );
  }

  protected override getForm(): TextInput {
    return this.ui<TextInput>('emailInput')!;
  }
}

export type IRPSetEmail = RPSetEmail;
