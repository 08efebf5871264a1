import { Classes } from '#core/system/Classes';
import type { TextInput } from '#core/ui/common/TextInput';
import { ServerSelector } from '#core/user/ServerSelector';
import { PhoneValidatorSimple } from '#core/validators/PhoneValidatorSimple';
import { RestorePage } from './RestorePage';
import type { RPSetValidationKey } from './RPSetValidationKey';

const MIN_LENGTH = 10;
const MAX_LENGTH = 100;

/** Where somebody who forgot his password has a key sent to his telephone. */
export class RPSetPhone extends RestorePage {
  static {
    Classes.createClass(RPSetPhone, 'core.ui.restore_password.RPSetPhone');
  }

  override onCreated(): void {
    super.onCreated();
    this.getForm().setValidator(new PhoneValidatorSimple(MIN_LENGTH, MAX_LENGTH));
    this.ui('toRPEmail')?.on('vclick', () => this.goToPage('rpSetEmailPage'));
  }

  /** Where the way begins here, it does not go on to the other page that it can begin on. */
  protected override onBackButtonClick(): void {
    if (this.ui('toRPEmail')) this.returnTo('loginPage');
    else super.onBackButtonClick();
  }

  protected override onEnterButtonClick(): void {
    const phone = this.getForm().getText();
    this.follow(new ServerSelector().passwordRecoverStart(phone), () =>
      this.leadTo<RPSetValidationKey>('rpSetValidationKeyPage', (page) => page.setPhone(phone)),
    );
  }

  protected override getForm(): TextInput {
    return this.ui<TextInput>('phoneInput')!;
  }
}
